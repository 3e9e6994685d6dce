#include <algorithm>

#include "app/lines/service/line_service.hpp"
#include "app/map/screen/map_ctrl.hpp"

namespace citywalk {
namespace {

template <class Map>
auto Find(const Map& map, int id) {
  auto found = map.find(id);
  return found == map.end() ? nullptr : found->second;
}

}  // namespace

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

}  // namespace citywalk
