#pragma once
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// Base of the screens that look through the camera. While one is open, all others step aside.
class BaseArScanGui : public BaseGui {
 public:
  void Init() override;
  void Open() override;
  void Close() override;
  virtual void OnClose();  // when the scan has ended

 private:
  bool scanning_ = false;
};

// A look through the camera, and nothing else.
class ARScanGui : public BaseArScanGui {
 public:
  void Init() override;
  void OnAppearStart() override;
  void OnDisappearStart() override;
};

// On what is no screen and steps aside with them.
class HideWhenEnterArScanMode : public Component {
 public:
  void OnCreate() override;
};

}  // namespace citywalk
