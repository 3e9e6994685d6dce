#pragma once
#include "app/shell/loading_gui.hpp"
#include "host/fields.hpp"

namespace citywalk {

// The first page: the logo fades over two seconds, then the loading screen takes its place.
class StartupGui : public BaseComponent {
 public:
  inline static Ref<StartupGui> Instance;
  bool ReadyToNext() const { return isAnimationReady && isKernelLoaded; }

  void OnCreate() override { Instance = this; }
  void Loaded() override;
  void OnUpdate() override;

 private:
  void CheckAsync();

  Ref<Node> logo, bg;
  Ref<LoadingGui> loadingGui;
  FIELDS(StartupGui, BaseComponent, logo, bg, loadingGui)
  bool isAnimationReady = false, isKernelLoaded = false, doOnce = true;
};

}  // namespace citywalk
