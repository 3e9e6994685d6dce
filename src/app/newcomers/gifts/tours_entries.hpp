#pragma once
#include "app/newcomers/guides/guide_hint_win.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/raw_image.hpp"

namespace citywalk {

// On the home of tours: the way to the newcomers' benefits, while there are any. Whoever logs in for the
// first time is taken there, and asked at their next visit whether they want to be shown around.
class NoviceEntry : public BaseComponent {
 public:
  void OnCreate() override;
  void OnEnable() override;  // the page came into view

 private:
  Task<> update(Scope& updating);

  Ref<RawImage> novice;
  Ref<GuideHintWin> guideHintWin;
  FIELDS(NoviceEntry, BaseComponent, novice, guideHintWin)
  Texture2DCacheTools::Names cachedTextures_;
  bool unknown_ = false;  // nobody could tell what there is
  Scope updating_{*this};
};

// The button that plays the guide film; it has a dot until somebody has seen it.
class GuideVideoEntry : public BaseComponent {
 public:
  void OnCreate() override;
  void Show();
};

}  // namespace citywalk
