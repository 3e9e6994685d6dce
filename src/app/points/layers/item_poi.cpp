#include "app/points/layers/item_poi.hpp"

#include "app/map/screen/map_ctrl.hpp"
#include "app/points/layers/point_manager.hpp"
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

// Those of a line's station wait for it.
bool IsReached(const DataPoint& point) {
  if (point.pointType == PointType::Place || point.pointType == PointType::Site) return true;
  auto level = PointManager::Instance->PointLayers.find(1);
  if (level == PointManager::Instance->PointLayers.end()) return false;
  auto site = level->second.dicSites.find(ItemPoi::GetSiteId(point));
  return site != level->second.dicSites.end() && site->second->lineSite->is_complete;
}

}  // namespace

int ItemPoi::GetSiteId(const DataPoint& point) {
  auto* expert = dynamic_cast<const DataExpert*>(&point);
  auto* explore = dynamic_cast<const DataExplore*>(&point);
  auto& ways = MapCtrl::Instance->tagGps_Info;
  for (auto& site : ways ? ways->Sites : std::vector<TagSites>()) {
    if (expert && std::ranges::count(site.Expert, expert->expertDto->id)) return site.Id;
    auto belongs = [&](auto& record) { return std::ranges::count(site.Ar, record->id) > 0; };
    if (explore && std::ranges::any_of(explore->exploreDto, belongs)) return site.Id;
  }
  return 0;
}

Task<Ref<ItemPointBase>> ItemPoi::SetItem(SharedPoint data, bool noneClick) {
  if (item_) item_->node().DestroyNow();
  bool shown = data->IsShow();
  node().SetActive(shown);
  if (!shown) co_return nullptr;
  auto look = co_await GuiManager::Instance->CreateUINode(LayoutOf(data->pointType), node(), true);
  item_ = look ? look->Get<ItemPointBase>() : nullptr;
  if (!item_) co_return nullptr;
  item_->SetPoint(data, noneClick);
  rect = item_->GetRect();
  Tag = IsReached(*data);
  co_return item_;
}

}  // namespace citywalk
