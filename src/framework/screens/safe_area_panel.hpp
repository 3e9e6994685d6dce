#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Tells what screens leave free at the top and the bottom, in canvas units.
class SafeAreaPanel : public Component {
 public:
  static constexpr float TOP_MAGIN = 88, BOTTOM_MAGIN = 63;
  inline static float BottomLineMagin = 0, TopLineMagin = 0;
  static void ApplySafeAreaByAndroid();
  static void ApplySafeAreaByIphone();
  // Pages begin below the notch; this lets their grounds go on up to the edge.
  static void RaiseGrounds(Node& page);
  void OnCreate() override { ApplySafeAreaByAndroid(); }
};

// Marks what lies at the top of a ground that goes up to the edge: it begins below the notch.
class BelowNotch : public Component {
 public:
  void OnCreate() override;
};

// Phones whose display has a notch, by their model.
struct SafeAreaUtils {
  static constexpr float generalTopHeight = 60;
  static bool IsAndroidx();
  static bool IsIphonex() { return false; }
  static Rect Get();  // the whole screen, in pixels
  static float GetExtraBarHeight() { return IsAndroidx() ? generalTopHeight : 0; }
};

}  // namespace citywalk
