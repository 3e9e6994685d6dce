#include "app/rewards/coins/lottey_light.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(LotteyLight);

void LotteyLight::SetLightFlicker(bool isflicker) {
  if (std::exchange(flicker_, isflicker) != isflicker) reset();
}

void LotteyLight::reset() {
  index_ = -1;
  for (auto& lamp : node().Children()) light(*lamp, false);
}

void LotteyLight::OnUpdate() {
  double now = host().Clock.Now();
  if (now - last_ < (flicker_ ? FlickerTime : AroundTime / node().Children().size())) return;
  last_ = now;
  step();
}

void LotteyLight::step() {
  int count = static_cast<int>(node().Children().size());
  ++index_;
  if (!flicker_) {
    light(*node().Child((index_ + count - 1) % count), false);
    return light(*node().Child(index_ % count), true);
  }
  for (int i = 0; i < count; ++i) light(*node().Child(i), (i + index_) % 2 == 1);
}

void LotteyLight::light(citywalk::Node& lamp, bool lit) { lamp.SetAlpha(lit ? 1 : 0.25f); }

}  // namespace citywalk
