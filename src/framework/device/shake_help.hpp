#pragma once
#include "framework/settings/setting_service.hpp"
#include "host/device/device.hpp"

namespace citywalk {

struct ShakeHelp {
  // Vibrates once, if the user wants the phone to.
  static void Shake() {
    if (SettingService::Instance && SettingService::Instance->Shake()) host().Device.Vibrate();
  }
};

}  // namespace citywalk
