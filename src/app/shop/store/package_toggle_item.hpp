#pragma once
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A chip for one of the forms in which a package is sold; its group keeps one of them on.
class PackageToggleItem : public Component {
 public:
  // `chosen` is called when a tap turns it on.
  void Show(const std::string& name, bool on, Callback<> chosen);

  void OnCreate() override;

 private:
  Ref<Toggle> ToggleItem;
  Ref<Label> RealNameText, NoRealNameText;  // in its two looks
  FIELDS(PackageToggleItem, Component, ToggleItem, RealNameText, NoRealNameText)
  Callback<> chosen_;
};

// Where a layout has place for a coupon.
class CouponItem : public Component {};

}  // namespace citywalk
