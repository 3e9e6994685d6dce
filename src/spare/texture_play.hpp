#pragma once
#include "framework/kernel/timer.hpp"

namespace citywalk {

// Shows its node's children one after another, the last one first, and then none.
class TexturePlay : public Component {
 public:
  void Play();
  void ResetView();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void step();

  float IntervalTime = 0.2f;  // seconds a frame
  bool PlayOnEnable = true;
  bool CoverPreImage = false;  // the frame before goes
  FIELDS(TexturePlay, Component, IntervalTime, PlayOnEnable, CoverPreImage)
  std::vector<Ref<Node>> items;
  int index = -1;
  Ref<Timer> timer;
};

}  // namespace citywalk
