#pragma once
#include "framework/kernel/args.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Base of everything a screen is made of: loads once before its first frame, takes data, cleans up at its
// end.
class BaseComponent : public Component {
 public:
  virtual void Loading() {}
  virtual void Loaded() {}
  virtual void SetData(const Args& data) {}
  virtual void Cleanup() { IsLoaded = false; }

  void OnStart() override;
  void OnDestroy() override { Cleanup(); }

  bool IsLoaded = false;
};

// Groups controls in a layout.
class CtrlContainers : public BaseComponent {};

}  // namespace citywalk
