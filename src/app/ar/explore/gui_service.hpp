#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// Hides the other screens while one looks through the camera, and brings them back.
class GuiService : public ServiceBase {
 public:
  void Setup() override;

 private:
  void enterScan();
  void exitScan();
};

}  // namespace citywalk
