#include "framework/device/capture_screens.hpp"

#include "framework/screens/gui_manager.hpp"
#include "framework/utils/engine_utils.hpp"
#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/device/device.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/tasks/workers.hpp"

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

// A picture as large as the screen takes as long as several frames.
Task<std::string> Png(SharedPicture picture) {
  std::function<SharedPicture()> pixels = [picture] { return picture; };
  if (picture->IsPacked()) pixels = picture->Unpacking();
  return host().Workers.Run([pixels] { return std::string(AsText(EncodePng(*pixels()))); });
}

}  // namespace

SharedPicture CaptureScreens::CaptureScreenUi(const Rect& pixels) { return host().Screen.Capture(pixels); }

Task<std::string> CaptureScreens::CaptureScreenUiFile(Rect pixels) {
  return Keep(CaptureScreenUi(pixels), "ScreenShot.png");
}

Task<std::string> CaptureScreens::Keep(SharedPicture texture, std::string name) {
  if (!texture) co_return "";
  try {
    std::string png = co_await Png(texture), path = EngineUtils::PathForFile(name);
    WriteFile(path, png);
    co_return path;
  } catch (const std::exception& error) {
    LogError("{}: {}", name, error.what());
    co_return "";
  }
}

SharedPicture CaptureScreens::CaptureCamera(Node& cam, const Rect& rect, int size_x, int size_y,
                                            bool isUseFrame) {
  std::optional<Framed> frame;
  if (isUseFrame && _screenShotCanvas) frame.emplace(*_screenShotCanvas, cam);
  SharedPicture seen = host().Screen.Capture(cam, size_x, size_y, host().Screen.Ground);
  return seen ? seen->Cut(rect.Min.x, rect.Min.y, rect.Size.x, rect.Size.y) : nullptr;
}

Task<bool> CaptureScreens::SavePng(SharedPicture texture) {
  if (!texture) co_return false;
  std::string png = co_await Png(texture);
  co_return host().Device.SaveToGallery(png, AlbumName, FilenameFormatted);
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
