#include "app/shop/store/package_toggle_item.hpp"

#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(PackageToggleItem);
HOST_COMPONENT(CouponItem);

void PackageToggleItem::OnCreate() {
  EventTriggerListener::Get(node()).OnClick.Add(this, [this](Node*) {
    if (ToggleItem->IsOn()) return;
    ToggleItem->SetIsOn(true);
    chosen_();
  });
}

void PackageToggleItem::Show(const std::string& name, bool on, Callback<> chosen) {
  chosen_ = std::move(chosen);
  RealNameText->SetText(name);
  NoRealNameText->SetText(name);
  ToggleItem->SetGroup(node().GetInParents<ToggleGroup>());
  ToggleItem->SetIsOn(on);
  constexpr float kAround = 62;
  node().SetWidth(RealNameText->PreferredWidth() + kAround);
}

}  // namespace citywalk
