#pragma once
#include "host/drawing/canvas.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"

namespace citywalk {

// The design's resolution and how far the real screen's shape is from it.
struct ScreenManager {
  static constexpr float BASE_W = 750, BASE_H = 1334, CAMERA_SIZE_H = 3.75f;
  static constexpr float BaseAspectRatio = BASE_W / BASE_H;
  static float ScreenWidth() { return host().Screen.Size().x; }  // pixels
  static float ScreenHeight() { return host().Screen.Size().y; }
  static Rect ScreenRect() { return {{0, 0}, host().Screen.Size()}; }
  static float ScreenAspectRatio() { return ScreenWidth() / ScreenHeight(); }
  static float CameraAspectRatio() { return host().Screen.Scale(); }  // pixels for each canvas unit
  // The larger of the two ratios divided by the smaller.
  static float ScreenLocalScale() {
    float ratio = ScreenAspectRatio() / BaseAspectRatio;
    return std::max(ratio, 1 / ratio);
  }

  // The main scene's node "Canvas", once that scene has started
  static void Init();
  inline static Ref<Node> MainCanvas;
  inline static glm::vec2 MainCanvasSize{BASE_W, BASE_H};
};

// Stands in the main scene and knows its canvas.
class MainCanvasHelper : public Component {
 public:
  inline static Ref<MainCanvasHelper> Instance;
  Ref<Node> MainCanvas;
  FIELDS(MainCanvasHelper, Component, MainCanvas)

  glm::vec3 WorldPointToUILocalPoint(glm::vec3 world) const;
  void Init() { Instance = this; }
  void OnCreate() override { Init(); }
};

// Pins the drawing order of a node and all below.
class UIDepth : public Component {
 public:
  int order = 0;
  bool isUI = true;  // both kinds are ordered alike
  FIELDS(UIDepth, Component, order, isUI)

  void SetOrder(int value) { order = value; }  // applied by the next UpdateOrder
  void UpdateOrder();
  void OnStart() override { UpdateOrder(); }
};

}  // namespace citywalk
