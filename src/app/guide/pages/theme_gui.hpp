#pragma once
#include "app/shop/owned/package_master_view.hpp"
#include "app/town/lines/line_info.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A station on the page of its line. A tap on its name shows or hides the rest; as long as the visitor hasn't
// been there, it keeps its name to itself; on a line that isn't begun its first words stand there.
class LineSiteItemView : public Component {
 public:
  void SetData(const LineSiteInfoDto& data, Scope& filling);

  void OnCreate() override;

 private:
  void open(bool shown);

  Ref<Label> orderText, nameText, placeText, introText;
  Ref<Image> image;
  Ref<Node> nameBg, info, arrow;
  FIELDS(LineSiteItemView, Component, orderText, nameText, placeText, introText, image, nameBg, info, arrow)
  Texture2DCacheTools::Names cachedTextures_;
};

// The page of a line, with all its stations. Opened with the line's id, of a visitor's own one also with
// theirs.
class ThemeGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override { Texture2DCacheTools::CleanTexture(cachedTextures_); }

 private:
  void showHeader();

  Ref<ScrollArea> scrollRect;
  Ref<Image> image;
  Ref<Label> nameText, playTimeText, introText;
  Ref<Node> notBegun;
  Ref<ItemList> siteItemList;
  Ref<PackageMasterView> masterView;
  FIELDS(ThemeGui, BaseGui, scrollRect, image, nameText, playTimeText, introText, notBegun, siteItemList,
         masterView)
  int lineId_ = 0, userLineId_ = 0;
  std::shared_ptr<LineInfoDto> line_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
