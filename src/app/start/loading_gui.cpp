#include "app/start/loading_gui.hpp"

#include "app/lines/authoring/line_editor.hpp"
#include "app/start/startup_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/utils.hpp"
#include "host/device/device.hpp"
#include "net/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(LoadingGui);

// A stopped service leaves only its notice. Without a record nothing can be decided, so the visitor may ask
// again.
Task<> LoadingGui::StopTaking() {
  showProgress(true);
  auto record = co_await VersionService::Instance->GetServerVersion();
  if (!record) co_return askAgain();
  if (record->stop_taking == 1 && record->not_stop_version != Utils::GetApplicationVersion()) {
    showProgress(false);
    TipManager::Instance->ShowNewPop2({.message = record->stop_taking_notice,
                                       .title = "停服通知",
                                       .ok = "退出应用",
                                       .okAction = {this, [] { host().Quit(); }}});
    co_return;
  }
  StartLoad();
}

void LoadingGui::StartLoad() {
  if (!std::exchange(listening_, true)) {
    Core::Instance->AddObserver(NotificationName::CheckNet, {this, &LoadingGui::StartInitAsset});
    Core::Instance->AddObserver(NotificationName::InitAssetBundlesFinished,
                                {this, &LoadingGui::InitAssetBundlesFinished});
  }
  finishFixPatch_ = true;  // there are no patches
  TipManager::Instance->CheckNet();
}

void LoadingGui::showProgress(bool shown) {
  if (progress) progress->SetActive(shown);
}

void LoadingGui::askAgain() {
  showProgress(false);
  TipManager::Instance->ShowNewPop2({.message = "暂时连不上服务，请稍后再试",
                                     .title = GeneralText::PopTitle1,
                                     .ok = "重试",
                                     .okAction = {this, &LoadingGui::StopTaking}});
}

Task<> LoadingGui::StartInitAsset() {
  if (LineEditor::instance && LineEditor::instance->Open) co_return openBundles();
  auto record = co_await VersionService::Instance->GetServerVersion();
  if (!record) co_return askAgain();
  if (!record->is_update || VersionService::CompareVersion(record->version)) co_return openBundles();
  showProgress(false);
  TipManager::Instance->ShowNewPop1(
      {.message = "有新版本需要更新,请前往下载",
       .title = GeneralText::PopTitle1,
       .okAction = {this, [] { host().Device.Browse(GeneralText::DownloadURL()); }},
       .cancleAction = {this, [] { host().Quit(); }},
       .open = true});
}

void LoadingGui::openBundles() {
  Core::Instance->SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::InitAssetBundle);
}

void LoadingGui::FinishLoading() {
  if (finishAssetBundle_ && finishFixPatch_) finishAssetBundle_ = finishFixPatch_ = false;
}

Task<> LoadingGui::waitForStartup() {
  co_await Until([] { return !StartupGui::Instance || StartupGui::Instance->ReadyToNext(); });
}

void LoadingGui::OnUpdate() {
  if (!bNextOnce_ || !finishAssetBundle_ || !finishFixPatch_) return;
  if (!StartupGui::Instance || !StartupGui::Instance->ReadyToNext()) return;
  bNextOnce_ = false;
  Core::Instance->PostNotification(NotificationName::CheckForUpdatesCompleteEvent);
}

}  // namespace citywalk
