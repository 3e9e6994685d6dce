#pragma once
#include "host/component.hpp"

namespace citywalk {

// Tells what screens leave free at the top and the bottom, in canvas units.
class SafeAreaPanel : public Component {
 public:
  inline static float BottomLineMagin = 0, TopLineMagin = 0;
  void OnCreate() override;
};

// Phones whose display has a notch, by their model.
struct SafeAreaUtils {
  static constexpr float generalTopHeight = 60;
  static bool IsAndroidx();
  static bool IsIphonex() { return false; }
  static float GetExtraBarHeight() { return IsAndroidx() ? generalTopHeight : 0; }
};

}  // namespace citywalk
