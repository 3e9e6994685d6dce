#pragma once
#include "app/guide/station/route_station_notice_label_item.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"

namespace citywalk {

// The page of a station: what it is about and what there is around it.
class SiteInfoGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override { Texture2DCacheTools::CleanTexture(cachedTextures_); }

 private:
  void showLabels();
  void openMiddle(bool open);

  Ref<ScrollArea> scroll;
  Ref<Image> topImage;
  Ref<Label> siteName, intro, numStr;
  Ref<Node> complete, isServer;
  Ref<ItemList> arList, starList, placeList, serverList;
  Ref<Node> around, openBtn, arrow, middleView;  // places and services fold down
  Color done, open;                              // its name, when it was reached and before
  FIELDS(SiteInfoGui, BaseGui, scroll, topImage, siteName, intro, numStr, complete, isServer, arList,
         starList, placeList, serverList, around, openBtn, arrow, middleView, done, open)
  SharedSite data_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
