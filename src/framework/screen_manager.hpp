#pragma once
#include "host/host.hpp"
#include "host/screen.hpp"

namespace citywalk {

// The design's resolution and how far the real screen's shape is from it.
struct ScreenManager {
  static constexpr float BASE_W = 750, BASE_H = 1334;
  static constexpr float BaseAspectRatio = BASE_W / BASE_H;
  static float ScreenAspectRatio() { return host().Screen.Size().x / host().Screen.Size().y; }
  // The larger of the two ratios divided by the smaller.
  static float ScreenLocalScale() {
    float ratio = ScreenAspectRatio() / BaseAspectRatio;
    return std::max(ratio, 1 / ratio);
  }

  inline static glm::vec2 MainCanvasSize{BASE_W, BASE_H};
};

}  // namespace citywalk
