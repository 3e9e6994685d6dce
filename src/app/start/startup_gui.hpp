#pragma once
#include "app/start/loading_gui.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The first page: the logo fades over two seconds, then the loading screen takes its place.
class StartupGui : public BaseComponent {
 public:
  inline static Ref<StartupGui> Instance;
  bool ReadyToNext() const { return isAnimationReady_ && isKernelLoaded_; }

  void OnCreate() override { Instance = this; }
  void Loaded() override;
  void OnUpdate() override;

 private:
  void CheckAsync();

  Ref<Node> logo, bg;
  Ref<LoadingGui> loadingGui;
  Ref<Label> text;  // for developers: the seconds since the start
  FIELDS(StartupGui, BaseComponent, logo, bg, loadingGui, text)
  bool isAnimationReady_ = false, isKernelLoaded_ = false, doOnce_ = true;
};

}  // namespace citywalk
