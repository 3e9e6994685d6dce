#include "app/points/area/change_city_item.hpp"

#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(ChangeCityItem);

void ChangeCityItem::InitData(const Args& city, Scope& filling) {
  cityCodeInfo_ = city.Get<SharedCity>(0);
  for (auto& label : {text, chosenText})
    if (label) label->SetText(cityCodeInfo_ ? cityCodeInfo_->name : "");
  if (picture && cityCodeInfo_) pictures_.Show(filling, cityCodeInfo_->image, picture, 331, 200);
  Mark(LBSService::Instance->CurrCityCode());
  OnRowTap(*this, node(), {this, &ChangeCityItem::OnPointerClick});
}

void ChangeCityItem::Mark(const SharedCity& current) {
  if (chosen) chosen->SetActive(current && cityCodeInfo_ && current->code == cityCodeInfo_->code);
}

void ChangeCityItem::OnPointerClick() {
  if (cityCodeInfo_) OnChoose(cityCodeInfo_);
}

}  // namespace citywalk
