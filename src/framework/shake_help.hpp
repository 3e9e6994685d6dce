#pragma once
#include "framework/setting_service.hpp"
#include "host/device.hpp"

namespace citywalk {

struct ShakeHelp {
  // Vibrates once, if the user wants the phone to.
  static void Shake() {
    if (SettingService::Instance && SettingService::Instance->Shake()) host().Device.Vibrate();
  }
};

}  // namespace citywalk
