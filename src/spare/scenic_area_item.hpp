#pragma once
#include "app/town/area/lbs_service.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// One of several areas to choose from. Until it has one, a tap says that it opens soon.
class ScenicAreaItem : public Component {
 public:
  void InitItem(SharedScenic area, Callback<const SharedScenic&> action, int index);  // 0 is chosen at once
  void OnCreate() override;

  Ref<Label> scenicSpotName, normalNameText;  // in the chosen look and in the other
  Ref<Node> chooseObj, normalObj;
  FIELDS(ScenicAreaItem, Component, scenicSpotName, normalNameText, chooseObj, normalObj)

 private:
  void change(bool on);
  SharedScenic scenicAreaDto_;
  Callback<const SharedScenic&> toggleEvent_;
};

}  // namespace citywalk
