#pragma once
#include "host/canvas.hpp"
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

  // The main scene's node "Canvas", once that scene has started
  static void Init();
  inline static Ref<Node> MainCanvas;
  inline static glm::vec2 MainCanvasSize{BASE_W, BASE_H};
  static glm::vec3 WorldPointToUILocalPoint(glm::vec3 world);
};

// Pins the drawing order of a node and all below.
class UIDepth : public Component {
 public:
  void SetOrder(int value) { order = value; }  // applied by the next UpdateOrder
  void UpdateOrder();
  void OnStart() override { UpdateOrder(); }

 private:
  int order = 0;
  FIELDS(UIDepth, Component, order)
};

}  // namespace citywalk
