#include "app/rewards/sharing/share_panel.hpp"

#include "app/common/camera_permission.hpp"
#include "framework/device/capture_screen_manager.hpp"
#include "framework/device/capture_screens.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(SharePanel);

namespace {
constexpr double kLockSeconds = 1.5;
constexpr float kFullSize = 381, kRewardSize = 279;  // with and without what it earns
}  // namespace

void SharePanel::OnCreate() {
  OnTap(*this, *shareWXBtn, {this, [this] { share(SharePlatform::WeChatMoments); }});
  OnTap(*this, *shareQQBtn, {this, [this] { share(SharePlatform::QZone); }});
  OnTap(*this, *downloadBtn, {this, [this] { save(); }});
  OnTap(*this, *cancle, {this, [this] { BackAcion(); }}, "exit");
  SetHasReward(false);
}

void SharePanel::SetHasReward(bool shown) {
  node().SetHeight(shown ? kFullSize : kRewardSize);
  rewardView->SetActive(shown);
}

// One thing at a time
bool SharePanel::lock() {
  if (std::exchange(locked_, true)) return false;
  unlockLater();
  return true;
}

Task<> SharePanel::unlockLater() {
  co_await Seconds(kLockSeconds);
  locked_ = false;
}

Task<std::string> SharePanel::capture(Picture* picture) {
  std::string file;
  co_await CaptureScreenManager::Instance().SetScreenShot(
      ShotRect, [&file, picture](const std::string& path, const SharedPicture& shot) {
        file = path;
        if (picture) *picture = shot;
      });
  co_return file;
}

Task<> SharePanel::share(SharePlatform platform) {
  if (!lock() || (OnShare && !OnShare()) || !co_await GalleryAllowed()) co_return;
  std::string file = co_await capture(nullptr);
  if (!thirdShareGui_) thirdShareGui_ = co_await GuiManager::Instance->CreateUINode<ThirdShareGui>(&node());
  if (!thirdShareGui_) co_return;
  thirdShareGui_->shareSuccess = ShareCallback;
  thirdShareGui_->shareFail = ShareFailCallback;
  thirdShareGui_->shareCancel = ShareCancleCallback;
  thirdShareGui_->SetImage(ShareContentType::Image, file);
  thirdShareGui_->InitData(platform);
}

Task<> SharePanel::save() {
  if (!lock() || !co_await GalleryAllowed()) co_return;
  Picture picture;
  co_await capture(&picture);
  bool saved = co_await CaptureScreens::SavePng(picture);
  TipManager::Instance->Toast(saved ? "保存到本地相册" : "保存失败，请稍后再试");
  locked_ = false;
}

}  // namespace citywalk
