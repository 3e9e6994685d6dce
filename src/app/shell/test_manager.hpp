#pragma once
#include "framework/base_manager.hpp"

namespace citywalk {

enum class DeveloperCheck { Running, Listed, NotListed };

// Knows whether the user is one of the developers that the server lists; they get a button for trying places.
class TestManager : public BaseManager<TestManager> {
 public:
  void UpdateLocationBtn();  // asks anew
  void UpdateMusic();

  bool locationBtn = false;
  DeveloperCheck stateServer = DeveloperCheck::Running;
  std::string userName;

 private:
  Task<> check();
};

}  // namespace citywalk
