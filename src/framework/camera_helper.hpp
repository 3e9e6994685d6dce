#pragma once
#include "host/component.hpp"
#include "host/picture.hpp"

namespace citywalk {

// On the main scene: takes the still picture that stands for the main screen while another page covers it.
class CameraHelper : public Component {
 public:
  inline static Ref<CameraHelper> Instance;

  SharedPicture CaptureCamera();  // of all screens, without popups and toasts; kept as `screenShot`

  SharedPicture rtSprite;    // what the main screen shows
  SharedPicture screenShot;  // the latest one

  void OnCreate() override { Instance = this; }
};

}  // namespace citywalk
