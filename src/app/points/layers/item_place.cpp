#include "app/points/layers/item_place.hpp"

namespace citywalk {
HOST_COMPONENT(ItemPlace);

void ItemPlace::InitData() {
  auto& data = point<DataPlace>();
  auto& group = data.placeTogetherDto;
  together->SetActive(group != nullptr);
  single->SetActive(!group);
  togetherNum->SetText(std::to_string(data.placeDto.size()));
  name->SetText(group ? group->name : data.placeDto.front()->name);
}

std::string ItemPlace::posInMapUI() const {
  auto& data = point<DataPlace>();
  return data.placeTogetherDto ? NextPos(*data.placeTogetherDto) : data.placeDto.front()->PosInMapUI();
}

ClickPoiDto ItemPlace::click() {
  auto& data = point<DataPlace>();
  if (auto& group = data.placeTogetherDto)
    return ClickTogether(PointType::PlaceTogether, *group, data.placeDto);
  return {.itemType = PointType::Place,
          .itemId = data.placeDto.front()->id,
          .maxMapLevel = false,
          .place = data.placeDto.front()};
}

}  // namespace citywalk
