#include "app/points/layers/data_point.hpp"

#include <algorithm>

namespace citywalk {
namespace {

constexpr const char* kNearLevels = "2,3,4,5";

bool AllShown(const auto& records) {
  return std::ranges::all_of(records, [](auto& record) { return record->IsShow(); });
}

}  // namespace

int DataPoint::GetResInfoType() const {
  if (!residentInfo) return 1;
  if (residentInfo->resident == ResidentType::Resident) return 0;
  if (residentInfo->resident != ResidentType::Part) return 2;
  auto levels = SplitAtCommas(residentInfo->lvl);
  return std::ranges::count(levels, std::to_string(layer + 1)) ? 0 : 1;
}

bool DataExplore::IsShow() const { return AllShown(exploreDto); }
bool DataExplore::Is(int id) const {
  return !exploreTogetherDto && !exploreDto.empty() && exploreDto.front()->id == id;
}

bool DataPlace::IsShow() const { return AllShown(placeDto); }
bool DataPlace::Is(int id) const {
  return !placeTogetherDto && !placeDto.empty() && placeDto.front()->id == id;
}
void DataPlace::SetGetResInfo() { residentInfo = ResidentInfo{ResidentType::Part, kNearLevels}; }

void DataPublic::SetGetResInfo() {
  switch (publicPlaceDto->placeType) {
    case PlaceType::Toilet:
    case PlaceType::Service:
      residentInfo = ResidentInfo{ResidentType::Part, kNearLevels};
      break;
    case PlaceType::Traffic:
      residentInfo = ResidentInfo();
      break;
    default:
      residentInfo = ResidentInfo{ResidentType::None, ""};
  }
}

}  // namespace citywalk
