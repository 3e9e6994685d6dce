#pragma once
#include "host/base/event.hpp"
#include "host/drawing/mesh_graphic.hpp"

namespace citywalk {

// Finds out, once, how many meshes this device draws in a millisecond.
class PerformanceManager : public Component {
 public:
  static constexpr int LowLvl = 100, NormalLvl = 200;  // scores
  inline static float TestScore = 0;
  Event<float> ValveChanged;  // the score

  void OnFrameEnd() override;

 private:
  void measure(Painter& painter);

  Ref<MeshGraphic> mesh;  // looks as its material says
  FIELDS(PerformanceManager, Component, mesh)

  enum class State { Idle, Measuring, Done };
  State state_ = State::Idle;
  int frames_ = 0, draws_ = 0;
  double milliseconds_ = 0;
};

}  // namespace citywalk
