#pragma once
#include "framework/base_component.hpp"
#include "host/fields.hpp"

namespace citywalk {

// Asks the server whether the app may run, opens the built-in bundles, and says when the main scene can come.
class LoadingGui : public BaseComponent {
 public:
  Task<> StopTaking();

  void OnUpdate() override;

 private:
  void listen();
  Task<> startInitAsset();
  void openBundles();
  void onBundlesReady() { finishAssetBundle = true; }
  void askAgain();
  void showProgress(bool shown);  // not behind a question

  Ref<Node> progress;
  FIELDS(LoadingGui, BaseComponent, progress)
  bool listening = false, finishAssetBundle = false;
  bool bNextOnce = true;
};

}  // namespace citywalk
