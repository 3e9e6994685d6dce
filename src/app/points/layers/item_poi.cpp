#include "app/points/layers/item_poi.hpp"

#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(ItemPoi);

namespace {

const char* LayoutOf(PointType kind) {
  switch (kind) {
    case PointType::Explore:
      return "ExploreState";
    case PointType::Place:
      return "PlaceState";
    case PointType::Site:
      return "SiteState";
    case PointType::Expert:
      return "ExpertState";
    default:
      return "PublicState";
  }
}

}  // namespace

Task<Ref<ItemPointBase>> ItemPoi::SetItem(SharedPoint data, bool noneClick) {
  if (item_) item_->node().DestroyNow();
  bool shown = data->pointType == PointType::PublicPlace || data->IsShow();
  node().SetActive(shown);
  if (!shown) co_return nullptr;
  auto look = co_await GuiManager::Instance->CreateUINode(LayoutOf(data->pointType), node(), true);
  item_ = look ? look->Get<ItemPointBase>() : nullptr;
  if (!item_) co_return nullptr;
  item_->SetPoint(data, noneClick);
  rect = item_->GetRect();
  co_return item_;
}

}  // namespace citywalk
