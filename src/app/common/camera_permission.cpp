#include "app/common/camera_permission.hpp"

#include "framework/device/permission_plugin.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
namespace {

// Only the popup holds the source: when it closes without an answer, as at a logout, nobody waits for ever.
Task<bool> Confirmed(std::string message, std::string ok, std::string cancel) {
  TaskSource<bool> answer;
  TipManager::Instance->ShowNewPop1({.message = std::move(message),
                                     .title = GeneralText::PopTitle1,
                                     .ok = std::move(ok),
                                     .cancle = std::move(cancel),
                                     .okAction = [answer] { answer.Finish(true); },
                                     .cancleAction = [answer] { answer.Finish(false); }});
  return answer.Get();
}

}  // namespace

// First the visitor hears what for; the phone asks only twice.
Task<bool> CameraAllowed(std::string function) {
  if (co_await PermissionPlugin::Check(PermissionType::Camera, false)) co_return true;
  if (!co_await Confirmed(
          fmt::format("{0}功能需要开启相机用于识别物体，是否允许此App使用你的相机？取消将无法使用{0}功能！",
                      function),
          "确定", "取消"))
    co_return false;
  while (!co_await PermissionPlugin::Check(PermissionType::Camera, true)) {
    if (PermissionPlugin::isShouldShowRequestPermissionCamera()) {
      if (co_await Confirmed("请在设置-应用-" APP_NAME "-权限中开启相机,以正常使用" APP_NAME, "去设置",
                             "取消"))
        PermissionPlugin::Open();
      co_return false;
    }
    if (!co_await Confirmed("AR功能需要开启相机用于识别物体，禁止将无法使用AR功能。", "我再想想", "确定"))
      co_return false;
  }
  co_return true;
}

Task<bool> GalleryAllowed() {
  Permissions& phone = host().Device.Permissions;
  if (phone.Granted(Permission::Gallery)) co_return true;
  if (!phone.MayAsk(Permission::Gallery)) {
    if (co_await Confirmed("请在设置-应用-" APP_NAME "-权限中开启照片储存,以正常使用" APP_NAME, "去设置",
                           "取消"))
      phone.OpenSettings();
    co_return phone.Granted(Permission::Gallery);
  }
  if (!co_await Confirmed("访问您设备的照片、媒体内容用于保存图片到相册。是否确定允许？取消将无法保存图片。",
                          "确定", "取消"))
    co_return false;
  co_return co_await phone.Ask(Permission::Gallery);
}

}  // namespace citywalk
