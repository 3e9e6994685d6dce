#include "app/points/layers/data_point.hpp"

#include <algorithm>

namespace citywalk {
namespace {

constexpr const char* kNearLevels = "2,3,4,5";

bool AllShown(const auto& records) {
  return std::ranges::all_of(records, [](auto& record) { return record->IsShow(); });
}

template <class Data, class Record>
PointItems Alone(const Data& group, std::vector<std::shared_ptr<Record>> Data::*records) {
  PointItems members;
  for (auto& record : group.*records) {
    auto member = std::make_shared<Data>();
    static_cast<DataPoint&>(*member) = group;
    ((*member).*records).push_back(record);
    members.push_back(member);
  }
  return members;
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

PointItems DataExplore::Members() const {
  return exploreTogetherDto ? Alone(*this, &DataExplore::exploreDto) : PointItems();
}

bool DataPlace::IsShow() const { return AllShown(placeDto); }
bool DataPlace::Is(int id) const {
  return !placeTogetherDto && !placeDto.empty() && placeDto.front()->id == id;
}
PointItems DataPlace::Members() const {
  return placeTogetherDto ? Alone(*this, &DataPlace::placeDto) : PointItems();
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
