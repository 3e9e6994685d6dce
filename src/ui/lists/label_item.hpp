#pragma once
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A chip as wide as its text.
class LabelItem : public Component, public PointerHandler {
 public:
  float SetNum(const std::string& label);  // gives the new width
  Callback<> OnClick;

  Ref<Label> _numText;
  Ref<Node> _bgRect;
  int _intervalWidth = 30;
  FIELDS(LabelItem, Component, _numText, _bgRect, _intervalWidth)

  void OnPointerClick(const PointerEvent&) override { OnClick(); }
};

// A chip that can be chosen; it shows its text twice, once for each look.
class PackageLabelItem : public Component, public PointerHandler {
 public:
  void SetTextContent(const std::string& text);
  Callback<> OnClick;

  Ref<Label> BgText, RealText;
  Ref<citywalk::Toggle> Toggle;
  Ref<Node> Icon, RawIcon, RectTransform;
  Ref<Node> FitRect;  // as wide as the text, when set
  int _intervalWidth = 60;
  FIELDS(PackageLabelItem, Component, BgText, RealText, Toggle, Icon, RawIcon, RectTransform, FitRect,
         _intervalWidth)

  void OnPointerClick(const PointerEvent&) override { OnClick(); }
};

}  // namespace citywalk
