#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// For developers: asks for the camera as soon as its scene starts and writes down what came of it.
class PermissionTest : public Component {
 public:
  Ref<Label> log;
  FIELDS(PermissionTest, Component, log)

  void OnStart() override { check(); }

 private:
  Task<> check();
};

}  // namespace citywalk
