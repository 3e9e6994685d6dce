#pragma once
#include "app/town/area/lbs_service.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A city that can be chosen. Its layout may have another look for the current one.
class ChangeCityItem : public BaseComponent {
 public:
  void InitData(const Args& city);
  void Mark(const SharedCity& current);
  void OnPointerClick();
  Callback<SharedCity> OnChoose;

 private:
  Ref<Label> text, chosenText;
  Ref<citywalk::Node> chosen;
  FIELDS(ChangeCityItem, BaseComponent, text, chosenText, chosen)
  SharedCity cityCodeInfo_;
};

}  // namespace citywalk
