#include "app/mine/share/share_panel.hpp"

#include "app/account/user_info_service.hpp"
#include "app/mine/share/third_share_gui.hpp"
#include "framework/device/capture_screen_manager.hpp"
#include "framework/device/capture_screens.hpp"
#include "framework/device/permission_plugin.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(SharePanel);
HOST_COMPONENT(UserShareInoView);

void SharePanel::OnCreate() {
  OnTap(*this, *shareWXBtn, {this, [this] { share(SharePlatform::WeChatMoments); }});
  OnTap(*this, *shareQQBtn, {this, [this] { share(SharePlatform::QZone); }});
  OnTap(*this, *downloadBtn, {this, &SharePanel::save});
  OnTap(*this, *cancle, {this, [this] { BackAcion(); }}, "exit");
}

void SharePanel::SetReward(const std::string& num) {
  reward->SetText(num);
  rewardView->SetActive(!num.empty());
}

// One picture at a time
bool SharePanel::lock() {
  constexpr double kSeconds = 1.5;
  double now = host().Clock.Now();
  if (now < lockedUntil_) return false;
  lockedUntil_ = now + kSeconds;
  return true;
}

Task<> SharePanel::share(SocialApps::App target) {
  if (!lock() || !co_await mayKeep()) co_return;
  std::string file = co_await capture(nullptr);
  if (file.empty()) co_return ShareFailCallback();
  Outcome outcome =
      co_await ThirdShareGui::ShareTo(target, {.contentType = ShareContentType::Image, .imagePath = file});
  if (outcome == Outcome::Success) ShareCallback();
  if (outcome == Outcome::Fail) ShareFailCallback();
}

Task<> SharePanel::save() {
  if (!lock() || !co_await mayKeep()) co_return;
  SharedPicture picture;
  co_await capture(&picture);
  TipManager::Instance->Toast(CaptureScreens::SavePng(picture) ? "保存到本地相册"
                                                               : "保存失败，请检查手机的存储空间");
}

Task<std::string> SharePanel::capture(SharedPicture* picture) {
  TaskSource<std::string> file;
  CaptureScreenManager::Instance().SetScreenShot(
      ShotRect, [file, picture](const std::string& path, SharedPicture shot) {
        if (picture) *picture = std::move(shot);
        file.Finish(path);
      });
  co_return co_await file.Get();
}

Task<bool> SharePanel::mayKeep() {
  if (co_await PermissionPlugin::Check(PermissionType::Gallery, false)) co_return true;
  TaskSource<bool> answer;
  TipManager::Instance->ShowNewPop1(
      {.message =
           "<size=28>访问您设备的照片、媒体内容用于保存图片到相册。是否确定允许？取消将无法保存图片。</size>",
       .title = GeneralText::PopTitle1,
       .ok = "确定",
       .okAction = [answer] { answer.Finish(true); },
       .cancleAction = [answer] { answer.Finish(false); }});
  bool wanted = co_await answer.Get();
  if (!wanted) co_return false;
  co_return co_await PermissionPlugin::Request(PermissionType::Gallery);
}

Task<> UserShareInoView::RefreshData() {
  TimeText->SetText(DateUtils::Text(host().Clock.Today(), "yyyy年M月dd日"));
  SharedUser user = co_await UserInfoService::Instance->GetUserData();
  if (!user) co_return;
  UserNameText->SetText(user->nickname);
  UserIcon->overridePicture = co_await UserInfoService::Instance->GetHeadImg(user->headimg, 0);
}

}  // namespace citywalk
