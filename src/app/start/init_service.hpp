#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// Goes from the start screens to the main scene once everything is there.
class InitService : public ServiceBase {
 public:
  void Setup() override;

  // What pages want of the frame rate. It is the same for all of them: 60 a second, set by the run loop.
  static void SetFps() {}
  static void SetFpsFull() {}
  static void SetFpsHalf() {}
  static void SetWebViewFps() {}
  static void SetWebViewNormalFps() {}

 private:
  void ToMainScene();
};

}  // namespace citywalk
