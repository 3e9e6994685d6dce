#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// A developer's switch in the start scene: while it is open the app starts without asking for its version.
class LineEditor : public Component {
 public:
  inline static Ref<LineEditor> instance;
  bool Open = false;
  FIELDS(LineEditor, Component, Open)

  void OnCreate() override { instance = this; }
};

}  // namespace citywalk
