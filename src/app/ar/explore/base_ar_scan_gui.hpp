#pragma once
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// Base of the screens that look through the camera. While one is open, all others step aside.
class BaseArScanGui : public BaseGui {
 public:
  void Open() override;
  virtual void OnClose();  // ends the scan and closes
};

}  // namespace citywalk
