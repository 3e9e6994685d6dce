#pragma once
#include "framework/kernel/base_manager.hpp"

namespace citywalk {

// Knows whether the user is one of the developers that the server lists; they get a button for trying places.
class TestManager : public BaseManager<TestManager> {
 public:
  Task<> UpdateLocationBtn();  // asks anew; done when it is known
  bool locationBtn = false;
  int stateServer = 0;  // 0 asking, 1 on the list, 2 not

  void UpdateMusic();
};

}  // namespace citywalk
