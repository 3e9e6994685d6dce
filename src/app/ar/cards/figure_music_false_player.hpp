#pragma once
#include "host/base/event.hpp"
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// A play button that leaves the playing to its page.
class FigureMusicFalsePlayer : public Component {
 public:
  Callback<> OnPlayAction, OnStopAction;  // a tap, while nothing plays and while something does
  void Show(bool plays);
  bool Plays() const { return PauseBtn->ActiveSelf(); }

  void OnCreate() override;

 private:
  Ref<Node> PlayBtn, PauseBtn;
  FIELDS(FigureMusicFalsePlayer, Component, PlayBtn, PauseBtn)
};

}  // namespace citywalk
