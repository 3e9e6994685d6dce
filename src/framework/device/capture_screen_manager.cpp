#include "framework/device/capture_screen_manager.hpp"

#include <fmt/chrono.h>

#include "framework/device/capture_screens.hpp"
#include "framework/text/general_text.hpp"
#include "host/drawing/screen.hpp"

namespace citywalk {
HOST_COMPONENT(CaptureScreenManager);

Task<> CaptureScreenManager::SetScreenShot(Rect rect, FilePicture finish) {
  co_await EndOfFrame();
  float scale = host().Screen.Scale();
  glm::vec2 size = glm::floor(rect.Size * scale);
  SharedPicture picture = CaptureScreens::CaptureScreenUi({rect.Min * scale, size});
  finish(co_await CaptureScreens::Keep(picture, "ScreenShot.png"), picture);
}

Task<> CaptureScreenManager::SetScreenShotMultiCamera(Rect rect, Delegates::NotifierTexture2D finish) {
  co_await EndOfFrame();
  finish(CaptureScreens::CaptureScreenUi(rect));
}

Task<> CaptureScreenManager::SharePicture(SharedPicture texture, FilePicture finish) {
  co_await EndOfFrame();
  finish(co_await CaptureScreens::Keep(texture, GeneralText::ShareName), texture);
}

std::string CaptureScreenManager::GetCurTime() {
  std::tm now = fmt::localtime(std::chrono::system_clock::to_time_t(host().Clock.Today()));
  return fmt::format("{}{}{}{}{}{}", now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour, now.tm_min,
                     now.tm_sec);
}

}  // namespace citywalk
