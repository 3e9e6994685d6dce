#include <algorithm>

#include "app/lines/service/line_service.hpp"
#include "app/map/location/map_service.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core_settings.hpp"

namespace citywalk {
namespace {

template <class Map>
auto Find(const Map& map, int id) {
  auto found = map.find(id);
  return found == map.end() ? nullptr : found->second;
}

// The stations of the chosen line, while it counts.
SiteList Sites() {
  LineService& lines = *LineService::Instance;
  return lines.HaveRouteLine() ? lines.GetChooseRouteStation() : SiteList();
}

// What all stations have of one kind.
template <class Point>
std::vector<std::shared_ptr<Point>> OfStations(std::vector<std::shared_ptr<Point>> LineSite::*points,
                                               bool (LineSite::*shows)() const = nullptr) {
  std::vector<std::shared_ptr<Point>> all;
  for (auto& site : Sites())
    if (!shows || ((*site).*shows)())
      all.insert(all.end(), ((*site).*points).begin(), ((*site).*points).end());
  return all;
}

// The first dialogue of this id that has what is wanted.
template <class List>
std::shared_ptr<DialogDto> FindDialog(int id, List DialogDto::*wanted) {
  LineService& lines = *LineService::Instance;
  if (lines.MapLine() && lines.HaveRouteLine())
    for (auto& dialog : lines.MapLine()->dlgs)
      if (dialog->id == id && (*dialog).*wanted) return dialog;
  return nullptr;
}

// Under a roof places are given in pixels of the floor's picture.
template <class Points>
void InitPositions(const Points& points, const MapDto& level) {
  for (auto& point : points)
    if (OnShownFloor(point->floor_id))
      Guard("the place of a point", [&] { point->InitPos(level.pixel_width, level.pixel_height); });
}

}  // namespace

SiteList MapCtrl::GetSiteDtos() const { return MapService::Instance->LineSiteDtos(); }
ExploreList MapCtrl::GetArDtos() const {
  return OfStations(&LineSite::explorations, &LineSite::ShowsExplorations);
}
ExpertList MapCtrl::GetExpertDtos() const {
  return OfStations(&LineSite::talents_point, &LineSite::ShowsTalents);
}
PlaceList MapCtrl::GetPlaceDtos() const { return OfStations(&LineSite::places); }
PublicPlaceList MapCtrl::GetPublicPlaceDtos() const { return OfStations(&LineSite::public_places); }

void MapCtrl::ProcessDict() {
  LineService& lines = *LineService::Instance;
  lines.dictFigure.clear();
  lines.dictObjectFigure.clear();
  lines.dictAr.clear();
  lines.dictAllAr.clear();
  lines.dictItemAr.clear();
  lines.dictItemMealAr.clear();
  lines.dictSite.clear();
  lines.dictTalents.clear();
  lines.Dlg_list.reset();
  for (auto& site : Sites()) {
    lines.dictSite[site->tourism_site_id] = site;
    for (auto& point : site->explorations) lines.dictAllAr[point->id] = point;
  }
  for (auto& point : GetArDtos()) {
    lines.dictAr[point->id] = point;
    if (!point->figure) continue;
    lines.dictFigure[point->id] = point->figure;
    if (point->figure->figure_type == FigureType::Object) lines.dictObjectFigure[point->id] = point->figure;
  }
  for (auto& point : GetExpertDtos()) lines.dictTalents[point->id] = point;
  if (lines.MapLine() && lines.HaveRouteLine()) lines.Dlg_list = lines.MapLine()->complete_dlg;
  if (lines.IsMutiPlay()) lines.UpdateFigureData();

  MapService& map = *MapService::Instance;
  if (CoreSettings::ReMoniNoGps && lines.floor_id != 0 && !map.MapDtos().empty()) {
    auto& level = *map.MapDtos()[map.MapDtos().size() > 1 ? 1 : 0];
    InitPositions(map.PlaceDtos(), level);
    InitPositions(map.PublicPlaceDtos, level);
    InitPositions(map.LineSiteDtos(), level);
    InitPositions(map.ExploreDtos(), level);
    InitPositions(map.ExpertDtos, level);
  }
  PostNotification(NotificationName::OnUpdateLineDateComplete);
}

bool MapCtrl::CheckPointIsComplete(OptionPointType optionPointType, int pointId) {
  const LineService& lines = *LineService::Instance;
  if (optionPointType == OptionPointType::AR) {
    auto point = Find(lines.dictAr, pointId);
    return point && point->is_complete;
  }
  if (optionPointType == OptionPointType::Interactive) {
    auto point = Find(lines.dictTalents, pointId);
    return point && point->is_talent_complete == 1;
  }
  auto site = optionPointType == OptionPointType::Site ? Find(lines.dictSite, pointId) : nullptr;
  return site && site->is_complete;
}

bool MapCtrl::CheckFigureIsGet(int exploreId) {
  auto card = Find(LineService::Instance->dictFigure, exploreId);
  return card && card->is_obtain;
}

bool MapCtrl::CheckDlgIsComplete(int dlgId) {
  auto& done = LineService::Instance->Dlg_list;
  return done && std::ranges::count(*done, dlgId) > 0;
}

std::vector<SharedDialogLine> MapCtrl::GetExploreRoleDialogDtos(int dlgId) {
  auto dialog = FindDialog(dlgId, &DialogDto::content);
  return dialog ? *dialog->content : std::vector<SharedDialogLine>();
}

std::vector<std::shared_ptr<OptionDto>> MapCtrl::GetExploreOptionDtos(int dlgId) {
  std::vector<std::shared_ptr<OptionDto>> found;
  if (auto dialog = FindDialog(dlgId, &DialogDto::options))
    for (int id : *dialog->options)
      for (auto& option : LineService::Instance->MapLine()->dlgs_options)
        if (option->id == id) found.push_back(option);
  return found;
}

std::vector<SharedFigure> MapCtrl::GetObtainObjectFigureDtos() {
  std::vector<SharedFigure> held;
  for (auto& [point, card] : LineService::Instance->dictObjectFigure)
    if (card && card->Held()) held.push_back(card);
  return held;
}

std::vector<SharedFigure> MapCtrl::GetContainObjectFigureDtos(int rightId, std::vector<int> needIds) {
  needIds.push_back(rightId);
  auto held = GetObtainObjectFigureDtos();
  std::erase_if(held, [&](auto& card) { return !std::ranges::count(needIds, card->explore_id); });
  return held;
}

}  // namespace citywalk
