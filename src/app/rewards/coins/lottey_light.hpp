#pragma once
#include "host/drawing/image.hpp"

namespace citywalk {

// The lights around the wheel: every other one in turn, or one that runs round while the wheel does.
class LotteyLight : public Component {
 public:
  void SetLightFlicker(bool isflicker);
  void OnUpdate() override;

 private:
  void reset();
  void step();
  void light(citywalk::Node& lamp, bool lit);

  float AroundTime = 7, FlickerTime = 1.5f;  // seconds of a round; from one half to the other
  FIELDS(LotteyLight, Component, AroundTime, FlickerTime)
  bool flicker_ = true;
  int index_ = -1;
  double last_ = -100;
};

}  // namespace citywalk
