#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Scales its node with two fingers.
class ScaleGesture : public Component {
 public:
  bool Unable = true;  // works while this is on
  FIELDS(ScaleGesture, Component, Unable)

  void ResetScale() { node().SetScale(1); }
  void OnUpdate() override;

 private:
  static constexpr float _minSize = 0.5f, _maxSize = 5;
  std::optional<float> distance_;  // of the fingers, in the frame before
};

}  // namespace citywalk
