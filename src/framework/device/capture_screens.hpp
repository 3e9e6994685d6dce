#pragma once
#include "host/drawing/picture.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Pictures of what is seen, at once.
class CaptureScreens {
 public:
  static SharedPicture CaptureScreenUi(const Rect& pixels);
  static Task<std::string> CaptureScreenUiFile(Rect pixels);  // the path of "ScreenShot.png"
  // Only this part of the stage, drawn in this size and then cut; on wish with the photo frame around it.
  static SharedPicture CaptureCamera(Node& cam, const Rect& rect, int size_x, int size_y, bool isUseFrame);
  // Into the phone's gallery; false when it could not be kept
  static Task<bool> SavePng(SharedPicture texture);
  // Into the app's own folder: its path, or nothing when it could not be kept
  static Task<std::string> Keep(SharedPicture texture, std::string name);

  // The photo frame, loaded while somebody may want it
  static Task<> InitSreenShotCanvas();
  static void ReleaseScreenShotFrame();

 private:
  static constexpr const char *AlbumName = "ARPhoto", *FilenameFormatted = "ScreenShot{0}.png";
  inline static Ref<Node> _screenShotCanvas;
};

}  // namespace citywalk
