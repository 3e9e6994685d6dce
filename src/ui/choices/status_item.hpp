#pragma once
#include "host/drawing/image.hpp"
#include "host/input/pointer.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// What a button with two looks shows.
class TwoLooks : public Component {
 public:
  void SetText(const std::string& text);
  void SetStateUI(bool isActive);

  Callback<Node*, bool> OnClick;  // with the state before the click

  Ref<Image> ActiveImage, InactiveImage;
  Color ActiveImageColor, InactiveImageColor;  // white
  Ref<Label> Text;
  Color ActiveTextColor{0, 0, 0}, InactiveTextColor{0, 0, 0};
  FIELDS(TwoLooks, Component, ActiveImage, InactiveImage, ActiveImageColor, InactiveImageColor, Text,
         ActiveTextColor, InactiveTextColor)
};

// Each click turns it over; a change from code shows in the next frame.
class QtButton : public TwoLooks, public PointerHandler {
 public:
  void SetState(bool isActive) { IsActive = isActive; }

  bool IsActive = true;
  FIELDS(QtButton, TwoLooks, IsActive)

  void OnCreate() override;
  void OnUpdate() override;
  void OnPointerClick(const PointerEvent& event) override;

 private:
  bool mLastState_ = true;
};

// Changes by code, and by clicks only when it is told to.
class StatusItem : public TwoLooks {
 public:
  bool IsActive() const { return isActive; }
  void SetIsActive(bool active);

  bool ChangeOnClick = false, ForbidWhenInActive = false;

  void OnCreate() override;

 private:
  void click(Node* tapped);
  bool isActive = false;
  FIELDS(StatusItem, TwoLooks, ChangeOnClick, ForbidWhenInActive, isActive)
};

}  // namespace citywalk
