#pragma once
#include "host/controls/toggle.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/choices/add_num_ctr.hpp"

namespace citywalk {

// Something that can be added to an order, and how much of it.
class PlaceOrderExtraItem : public Component {
 public:
  Callback<bool> OnToggleValueChanged;
  Callback<> OnClick;

  Ref<Label> NameText;
  Ref<RawImage> Image;
  Ref<AddNumCtr> NumInput;

  void OnCreate() override;
  void OnDisable() override { IsAddToggle->SetIsOn(false); }

 private:
  Ref<Toggle> IsAddToggle;
  Ref<Node> OnToggle;
  FIELDS(PlaceOrderExtraItem, Component, NameText, Image, NumInput, IsAddToggle, OnToggle)
};

// Where a page explains how to pay.
class PayDescGui : public Component {};

}  // namespace citywalk
