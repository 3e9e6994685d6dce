#pragma once
#include <boost/describe.hpp>
#include <functional>
#include <memory>
#include <vector>

#include "host/base/event.hpp"
#include "host/stage/node.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

enum class Ease {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InBack,
  OutBack
};
BOOST_DESCRIBE_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
                    InOutCubic, InBack, OutBack)
float Eased(Ease ease, float share);

// A running animation. The handle may go; the animation ends with its target.
class Tween {
 public:
  Tween& SetEase(Ease ease);
  Tween& OnStep(Callback<> step);
  Tween& OnComplete(Callback<> complete);

  bool Playing() const;
  void Kill();      // stops where it is; OnComplete isn't called
  void Complete();  // jumps to the end, OnComplete included
  // Ends with the animation, however it ends.
  Task<> Ended() const;

 private:
  friend class Tweens;
  struct Run;
  std::shared_ptr<Run> run_;
};

// From where the node is to the given value, linear unless told otherwise.
Tween PositionTo(Node& node, glm::vec3 local, float seconds);
Tween MoveXTo(Node& node, float local, float seconds);
Tween AnchorTo(Node& node, glm::vec2 anchored, float seconds);
Tween AnchorXTo(Node& node, float anchored, float seconds);
Tween AnchorYTo(Node& node, float anchored, float seconds);
Tween ScaleTo(Node& node, float scale, float seconds);
Tween TurnTo(Node& node, float degrees, float seconds);  // the short way
Tween TurnBy(Node& node, float degrees, float seconds);
Tween FadeTo(Node& node, float alpha, float seconds);

// Any other value: `apply` gets the eased share of the way, 0 to 1 (a little beyond for the Back easings).
Tween Animate(Object& target, float seconds, std::function<void(float share)> apply);
template <class T>
Tween Animate(Object& target, T from, T to, float seconds, std::function<void(T)> apply) {
  return Animate(target, seconds,
                 [=, apply = std::move(apply)](float share) { apply(from + (to - from) * share); });
}

void KillTweens(const Object& target);

class Tweens {
 public:
  void Advance(float seconds);
  Tween Start(Object& target, float seconds, std::function<void(float share)> apply);
  void Kill(const Object& target);
  bool Idle() const;

 private:
  std::vector<std::shared_ptr<Tween::Run>> runs_;
};

}  // namespace citywalk
