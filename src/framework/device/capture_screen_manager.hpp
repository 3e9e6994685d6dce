#pragma once
#include "framework/kernel/base_manager.hpp"
#include "host/drawing/picture.hpp"

namespace citywalk {

// Takes pictures at the end of the frame and hands them on, with their files where they have one. A picture
// that could not be written comes without a path.
class CaptureScreenManager : public BaseManager<CaptureScreenManager> {
 public:
  using FilePicture = Delegates::NotifierStrTexture2D;

  Task<> SetScreenShot(Rect rect, FilePicture finish);  // in units of the design; "ScreenShot.png"
  Task<> SetScreenShotMultiCamera(Rect rect, Delegates::NotifierTexture2D finish);  // in pixels
  Task<> SharePicture(SharedPicture texture, FilePicture finish);                   // "ActivityShare.png"

  static std::string GetCurTime();  // "202435972" for 2024-3-5 9:07:02
};

}  // namespace citywalk
