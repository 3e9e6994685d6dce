#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Makes room on phones whose screen has a notch.
class UIRectLayout : public Component {
 public:
  void OnCreate() override;
};

}  // namespace citywalk
