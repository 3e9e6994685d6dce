#pragma once
#include "host/stage/animator.hpp"

namespace citywalk {

// Plays a clip of an animator as soon as its node starts.
class StartAnimation : public Component {
 public:
  Ref<Animator> myAnimator;
  std::string string1;         // the clip
  float goustringTime = 0.5f;  // fades in over this share of it
  FIELDS(StartAnimation, Component, myAnimator, string1, goustringTime)

  void OnStart() override;
};

}  // namespace citywalk
