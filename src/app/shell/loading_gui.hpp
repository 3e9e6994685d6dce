#pragma once
#include "framework/base_component.hpp"

namespace citywalk {

// Asks the server whether the app may run, opens the built-in bundles, and says when the main scene can come.
class LoadingGui : public BaseComponent {
 public:
  Task<> StopTaking();

  void OnUpdate() override;

 private:
  Task<> startInitAsset();
  void openBundles();
  void onBundlesReady() { finishAssetBundle = true; }
  void askAgain();

  bool finishAssetBundle = false;
  bool bNextOnce = true;
};

}  // namespace citywalk
