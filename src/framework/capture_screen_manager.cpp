#include "framework/capture_screen_manager.hpp"

#include <fmt/chrono.h>

#include "framework/capture_screens.hpp"
#include "framework/engine_utils.hpp"
#include "framework/general_text.hpp"
#include "host/files.hpp"
#include "host/log.hpp"
#include "host/screen.hpp"

namespace citywalk {
HOST_COMPONENT(CaptureScreenManager);

namespace {

std::string Keep(const SharedPicture& picture, const std::string& name) {
  std::string path;
  if (picture)
    Guard(name.c_str(), [&] {
      WriteFile(EngineUtils::PathForFile(name), AsText(EncodePng(*picture)));
      path = EngineUtils::PathForFile(name);
    });
  return path;
}

}  // namespace

Task<> CaptureScreenManager::SetScreenShot(Rect rect, FilePicture finish) {
  co_await EndOfFrame();
  float scale = host().Screen.Scale();
  glm::vec2 size = glm::floor(rect.Size * scale);
  SharedPicture picture = CaptureScreens::CaptureScreenUi({rect.Min * scale, size});
  finish(Keep(picture, "ScreenShot.png"), picture);
}

Task<> CaptureScreenManager::SetScreenShotMultiCamera(Rect rect, Callback<SharedPicture> finish) {
  co_await EndOfFrame();
  finish(CaptureScreens::CaptureScreenUi(rect));
}

Task<> CaptureScreenManager::SharePicture(SharedPicture texture, FilePicture finish) {
  co_await EndOfFrame();
  finish(Keep(texture, GeneralText::ShareName), texture);
}

std::string CaptureScreenManager::GetCurTime() {
  std::tm now = fmt::localtime(std::chrono::system_clock::to_time_t(host().Clock.Today()));
  return fmt::format("{}{}{}{}{}{}", now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour, now.tm_min,
                     now.tm_sec);
}

}  // namespace citywalk
