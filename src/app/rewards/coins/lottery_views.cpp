#include "app/rewards/coins/lottery_views.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(LotteyItem);
HOST_COMPONENT(LotteyLight);

std::string LotteyItem::TextOf(const LotteryItemDto& slot) {
  std::string text = slot.id < 1 ? "谢谢惠顾" : slot.name;
  return slot.num > 1 ? fmt::format("{}*{}", text, slot.num) : text;
}

void LotteyItem::SetData(const LotteryItemDto& slot) {
  itemName->SetText(TextOf(slot));
  filling_.End();
  cachedTextures_.Show(filling_, slot.id < 1 ? "" : slot.image, itemImage, 96, 64);
}

void LotteyLight::SetLightFlicker(bool flicker) {
  if (std::exchange(running_, true) && flicker == flicker_) return;
  flicker_ = flicker;
  index_ = -1;
  passed_ = 0;
  step();
}

void LotteyLight::StopLightFilcker() {
  running_ = false;
  for (auto& light : node().Children()) light->SetAlpha(0);
}

// A lap takes as long as the wheel turns.
void LotteyLight::OnUpdate() {
  if (!running_) return;
  float pause = flicker_ ? FlickerTime : AroundTime / static_cast<float>(node().ChildCount());
  passed_ += host().Clock.Step();
  if (passed_ < pause) return;
  passed_ -= pause;
  step();
}

void LotteyLight::step() {
  constexpr float kLit = 225 / 255.0f;
  ++index_;
  for (int i = 0; i < node().ChildCount(); ++i) {
    bool lit = flicker_ ? (i + index_) % 2 == 1 : i == index_ % node().ChildCount();
    node().Child(i)->SetAlpha(lit ? kLit : 0);
  }
}

}  // namespace citywalk
