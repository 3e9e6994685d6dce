#include "framework/screens/safe_area_panel.hpp"

#include "framework/screens/screen_manager.hpp"
#include "host/device/device.hpp"

namespace citywalk {
HOST_COMPONENT(SafeAreaPanel);

void SafeAreaPanel::ApplySafeAreaByAndroid() {
  TopLineMagin = SafeAreaUtils::GetExtraBarHeight();
  BottomLineMagin = 0;
}

void SafeAreaPanel::ApplySafeAreaByIphone() {
  TopLineMagin = 34;
  BottomLineMagin = 0;
}

Rect SafeAreaUtils::Get() { return ScreenManager::ScreenRect(); }

// "Google Pixel" in full; of the others every variant has the notch.
bool SafeAreaUtils::IsAndroidx() {
  const std::string& model = host().Device.Answers.Model;
  if (model == "Google Pixel") return true;
  constexpr const char* kNotched[] = {"MHA-AL00", "ALP-AL00", "BND-AL10",
                                      "LND-AL30", "PBAT00",   "Redmi Note 5"};
  return std::ranges::any_of(kNotched, [&](const char* part) { return model.find(part) != model.npos; });
}

}  // namespace citywalk
