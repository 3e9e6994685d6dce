#include "app/ar/camera/camera_permission.hpp"

#include "framework/device/permission_plugin.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {

Task<bool> CameraAllowed() {
  while (!co_await PermissionPlugin::Check(PermissionType::Camera, true)) {
    TaskSource<bool> again;
    TipManager::Instance->ShowNewPop1(
        {.message = "AR功能需要开启相机用于识别物体，是否允许此App使用你的相机？取消将退出AR功能！",
         .title = GeneralText::PopTitle1,
         .ok = "确定",
         .okAction = [again] { again.Finish(true); },
         .cancleAction = [again] { again.Finish(false); }});
    if (!co_await again.Get()) co_return false;
  }
  co_return true;
}

}  // namespace citywalk
