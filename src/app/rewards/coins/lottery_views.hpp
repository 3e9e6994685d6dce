#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "records/awards.hpp"

namespace citywalk {

// A slot of the wheel.
class LotteyItem : public Component {
 public:
  void SetData(const LotteryItemDto& slot);
  static std::string TextOf(const LotteryItemDto& slot);

 private:
  Ref<Label> itemName;
  Ref<RawImage> itemImage;
  FIELDS(LotteyItem, Component, itemName, itemImage)
  Texture2DCacheTools::Names cachedTextures_;
  Scope filling_{*this};
};

// The lights around it, in the order of its children: every other one, in turns, or one that runs around.
class LotteyLight : public Component {
 public:
  void SetLightFlicker(bool flicker);
  void StopLightFilcker();

  void OnEnable() override { SetLightFlicker(true); }
  void OnUpdate() override;

 private:
  void step();

  float AroundTime = 7, FlickerTime = 1.5f;
  FIELDS(LotteyLight, Component, AroundTime, FlickerTime)
  bool flicker_ = true, running_ = false;
  int index_ = -1;
  float passed_ = 0;
};

}  // namespace citywalk
