#pragma once
#include "framework/screens/base_component.hpp"
#include "host/controls/toggle.hpp"
#include "records/places.hpp"

namespace citywalk {

// Explains what the map of an area can show. A tap anywhere ends it.
class ScenicGuide : public BaseComponent {
 public:
  void OnCreate() override;

 private:
  Ref<Node> guide1;
  FIELDS(ScenicGuide, BaseComponent, guide1)
};

// One of the kinds of places that it names, with the toggle beside it.
class GuideBtnItem : public Component {
 public:
  int Index = 0;
  PlaceType Type = PlaceType::None;
  std::string Name;
  FIELDS(GuideBtnItem, Component, Index, Type, Name)

  bool IsOn() const { return Get<Toggle>()->IsOn(); }
  void SetIsOn(bool on) { Get<Toggle>()->SetIsOn(on); }
};

}  // namespace citywalk
