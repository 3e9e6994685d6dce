#pragma once
#include "framework/base_manager.hpp"

namespace citywalk {

// Knows whether the user is one of the developers that the server lists; they get a button for trying places.
class TestManager : public BaseManager<TestManager> {
 public:
  void UpdateLocationBtn();
  bool locationBtn = false;
};

}  // namespace citywalk
