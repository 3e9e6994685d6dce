#pragma once
#include "host/component.hpp"

namespace citywalk {

// A developer's switch in the start scene: open, the app goes on without asking for its version, to draw lines.
class LineEditor : public Component {
 public:
  inline static Ref<LineEditor> instance;
  bool Open = false;
  FIELDS(LineEditor, Component, Open)

  void OnCreate() override { instance = this; }
};

}  // namespace citywalk
