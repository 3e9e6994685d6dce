#include "framework/device/capture_screens.hpp"

#include "framework/screens/gui_manager.hpp"
#include "framework/utils/engine_utils.hpp"
#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/device/device.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

// Lies over a part of the stage while it lives.
class Framed {
 public:
  Framed(Node& frame, Node& around) : frame_(frame), home_(frame.Parent()) {
    frame.SetParent(around);
    frame.SetLast();
    frame.SetActive(true);
  }
  Framed(const Framed&) = delete;
  ~Framed() {
    frame_.SetActive(false);
    frame_.SetParent(*home_);
  }

 private:
  Node& frame_;
  Node* home_;
};

}  // namespace

SharedPicture CaptureScreens::CaptureScreenUi(const Rect& pixels) { return host().Screen.Capture(pixels); }

std::string CaptureScreens::CaptureScreenUiFile(const Rect& pixels) {
  return Keep(CaptureScreenUi(pixels), "ScreenShot.png");
}

std::string CaptureScreens::Keep(const SharedPicture& texture, const std::string& name) {
  std::string path;
  if (texture)
    Guard(name.c_str(), [&] {
      WriteFile(EngineUtils::PathForFile(name), AsText(EncodePng(*texture)));
      path = EngineUtils::PathForFile(name);
    });
  return path;
}

SharedPicture CaptureScreens::CaptureCamera(Node& cam, const Rect& rect, int size_x, int size_y,
                                            bool isUseFrame) {
  std::optional<Framed> frame;
  if (isUseFrame && _screenShotCanvas) frame.emplace(*_screenShotCanvas, cam);
  SharedPicture seen = host().Screen.Capture(cam, size_x, size_y, host().Screen.Ground);
  return seen ? seen->Cut(rect.Min.x, rect.Min.y, rect.Size.x, rect.Size.y) : nullptr;
}

bool CaptureScreens::SavePng(const SharedPicture& texture) {
  return texture && host().Device.SaveToGallery(AsText(EncodePng(*texture)), AlbumName, FilenameFormatted);
}

Task<> CaptureScreens::InitSreenShotCanvas() {
  _screenShotCanvas =
      co_await GuiManager::Instance->CreateUINode("ScreenShotCanvas", host().Find("_MainRoot"));
  if (_screenShotCanvas) _screenShotCanvas->SetActive(false);
}

void CaptureScreens::ReleaseScreenShotFrame() {
  if (_screenShotCanvas) _screenShotCanvas->Destroy();
}

}  // namespace citywalk
