#pragma once
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"

namespace citywalk {

// Asks the server whether the app may run, opens the built-in bundles, and says when the main scene can come.
class LoadingGui : public BaseComponent {
 public:
  Task<> StopTaking();
  void StartLoad();  // the service runs: on to the network check and the bundles
  Task<> StartInitAsset();
  void InitAssetBundlesFinished() { finishAssetBundle_ = true; }
  void InitFixPatchFinished() { finishFixPatch_ = true; }
  void FinishLoading();  // for a start that begins anew
  Task<> waitForStartup();

  void OnUpdate() override;

 private:
  void openBundles();
  void askAgain();
  void showProgress(bool shown);  // not behind a question

  Ref<Node> progress;
  FIELDS(LoadingGui, BaseComponent, progress)
  bool listening_ = false, finishAssetBundle_ = false, finishFixPatch_ = false;
  bool bNextOnce_ = true;
};

}  // namespace citywalk
