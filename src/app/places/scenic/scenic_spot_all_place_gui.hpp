#pragma once
#include "app/places/scenic/scenic_spot_service.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/page_table_view.hpp"

namespace citywalk {

class ScenicSpotPlaceItemView : public Component {
 public:
  void Show(const std::shared_ptr<ScenicSpotPlaceDto>& place, Scope& filling);

 private:
  Ref<RawImage> picture;
  Ref<Label> title;
  Ref<ItemList> labels;
  FIELDS(ScenicSpotPlaceItemView, Component, picture, title, labels)
  Texture2DCacheTools::Names cachedTextures_;
};

// All sights of the current area.
class ScenicSpotAllPlaceGui : public BaseGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<PageTableView> tableView;
  FIELDS(ScenicSpotAllPlaceGui, BaseGui, tableView)
};

}  // namespace citywalk
