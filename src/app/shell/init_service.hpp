#pragma once
#include "framework/service_manager.hpp"

namespace citywalk {

// Goes from the start screens to the main scene once everything is there.
class InitService : public ServiceBase {
 public:
  void Setup() override;

 private:
  void ToMainScene();
};

}  // namespace citywalk
