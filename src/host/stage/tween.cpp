/*
 * Moves values over time. Start puts a run into a list and returns a handle that shares it;
 * Advance then steps the runs, each handing its eased share to a function, and drops those that
 * have finished, were killed or lost their target. The functions at the end build such runs for a
 * node's place, scale, angle and alpha.
 */
#include "host/stage/tween.hpp"

#include "host/base/log.hpp"
#include "host/host.hpp"

namespace citywalk {

// Start fills the first three fields by position, so their order matters.
struct Tween::Run {
  AnyRef target;
  std::function<void(float)> apply;
  float seconds, elapsed = 0;
  Ease ease = Ease::Linear;
  Callback<> step, complete;
  TaskSource<> ended;
  bool playing = true;

  void advance(float by) {
    // A negative start is a delay: from -0.5 nothing is applied during the first half second.
    elapsed += by;
    if (elapsed < 0) return;  // still delayed
    // The small margin absorbs rounding in the summed frame times. With zero seconds the first
    // step is also the last, so the division below is never by zero.
    bool last = elapsed >= seconds - 1e-5f;
    // Cleared before the callbacks, so a Kill or Complete from inside them does nothing and ended
    // isn't finished twice.
    if (last) playing = false;
    apply(Eased(ease, last ? 1 : elapsed / seconds));
    step();
    if (!last) return;
    complete();
    ended.Finish();
  }
  // Whoever waits on ended goes on, but complete isn't called.
  void kill() {
    playing = false;
    ended.Finish();
  }
};

Tween& Tween::SetEase(Ease ease) {
  run_->ease = ease;
  return *this;
}
Tween& Tween::OnStep(Callback<> step) {
  run_->step = std::move(step);
  return *this;
}
Tween& Tween::OnComplete(Callback<> complete) {
  run_->complete = std::move(complete);
  return *this;
}
bool Tween::Playing() const { return run_ && run_->playing && run_->target.Target(); }
void Tween::Kill() {
  // The extra shared pointer keeps the run alive even if what wakes up here drops the handle.
  if (Playing()) std::shared_ptr(run_)->kill();
}
void Tween::Complete() {
  // Steps by exactly what is left, any delay included, so the end value is applied and both
  // callbacks run.
  if (Playing()) std::shared_ptr(run_)->advance(run_->seconds - run_->elapsed);
}
Task<> Tween::Ended() const { return run_->ended.Get(); }

// Applies nothing yet; the first value comes with the next step.
Tween Tweens::Start(Object& target, float seconds, std::function<void(float)> apply) {
  Tween tween;
  tween.run_ = std::make_shared<Tween::Run>(AnyRef(&target), std::move(apply), seconds);
  runs_.push_back(tween.run_);
  return tween;
}

void Tweens::Kill(const Object& target) {
  // Walks a copy, since ending a run may start another and so move the list's storage. The killed
  // ones are erased by Advance.
  for (auto& run : std::vector(runs_))
    if (run->playing && run->target.Target() == &target) run->kill();
}

Tween Animate(Object& target, float seconds, std::function<void(float)> apply) {
  return host().Tweens.Start(target, seconds, std::move(apply));
}
void KillTweens(const Object& target) { host().Tweens.Kill(target); }

// Animations started while this runs take their first step in the next frame.
void Tweens::Advance(float seconds) {
  for (size_t i = 0, count = runs_.size(); i < count; ++i) {
    // By index and with its own shared pointer, because callbacks may append to runs_.
    auto run = runs_[i];
    if (!run->playing) continue;
    // A vanished target ends the run as a kill does, so nobody waits for it forever.
    if (!run->target.Target())
      run->kill();
    else
      Guard("animation", [&] { run->advance(seconds); });
  }
  std::erase_if(runs_, [](auto& run) { return !run->playing; });
}

bool Tweens::Idle() const {
  return std::ranges::none_of(runs_, [](auto& run) { return run->playing && run->target.Target(); });
}

namespace {

template <class T>
Tween Between(Node& node, T from, T to, float seconds, void (*apply)(Node&, T)) {
  // The plain reference to the node holds because a run checks its target before each step. The
  // start value is taken now, not at the first step.
  return Animate(node, seconds,
                 [&node, from, to, apply](float share) { apply(node, from + (to - from) * share); });
}

}  // namespace

Tween PositionTo(Node& node, glm::vec3 local, float seconds) {
  return Between<glm::vec3>(node, node.LocalPosition(), local, seconds,
                            [](Node& n, glm::vec3 to) { n.SetLocalPosition(to); });
}
Tween MoveXTo(Node& node, float local, float seconds) {
  return Between<float>(node, node.LocalPosition().x, local, seconds, [](Node& n, float x) {
    // Reads the other coordinates afresh each time, so another animation can move them meanwhile.
    glm::vec3 at = n.LocalPosition();
    n.SetLocalPosition({x, at.y, at.z});
  });
}
Tween AnchorTo(Node& node, glm::vec2 anchored, float seconds) {
  return Between<glm::vec2>(node, node.AnchoredPosition(), anchored, seconds,
                            [](Node& n, glm::vec2 to) { n.SetAnchoredPosition(to); });
}
Tween AnchorXTo(Node& node, float anchored, float seconds) {
  return Between<float>(node, node.AnchoredPosition().x, anchored, seconds, [](Node& n, float x) {
    n.SetAnchoredPosition({x, n.AnchoredPosition().y});
  });
}
Tween AnchorYTo(Node& node, float anchored, float seconds) {
  return Between<float>(node, node.AnchoredPosition().y, anchored, seconds, [](Node& n, float y) {
    n.SetAnchoredPosition({n.AnchoredPosition().x, y});
  });
}
Tween ScaleTo(Node& node, float scale, float seconds) {
  return Between<glm::vec3>(node, node.LocalScale(), glm::vec3(scale), seconds,
                            [](Node& n, glm::vec3 to) { n.SetLocalScale(to); });
}
Tween TurnBy(Node& node, float degrees, float seconds) {
  float from = node.LocalAngles().z;
  return Between<float>(node, from, from + degrees, seconds, [](Node& n, float z) { n.SetRotation(z); });
}
Tween TurnTo(Node& node, float degrees, float seconds) {
  // Takes the shorter way round: from 350 to 10 the remainder of -340 is 20, so it turns on to 370
  // instead of back.
  return TurnBy(node, std::remainder(degrees - node.LocalAngles().z, 360.0f), seconds);
}
Tween FadeTo(Node& node, float alpha, float seconds) {
  return Between<float>(node, node.Alpha(), alpha, seconds, [](Node& n, float to) { n.SetAlpha(to); });
}

float Eased(Ease ease, float t) {
  constexpr float kPi = 3.14159265f, kBack = 1.70158f;
  // The Out curves are the In curves run backwards from the end, written with what is left of t.
  float back = 1 - t;
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::InSine:
      return 1 - std::cos(t * kPi / 2);
    case Ease::OutSine:
      return std::sin(t * kPi / 2);
    case Ease::InOutSine:
      return (1 - std::cos(t * kPi)) / 2;
    case Ease::InQuad:
      return t * t;
    case Ease::OutQuad:
      return 1 - back * back;
    case Ease::InOutQuad:
      // Both halves meet at 0.5: 2 * 0.25 and 1 - 2 * 0.25.
      return t < 0.5f ? 2 * t * t : 1 - 2 * back * back;
    case Ease::InCubic:
      return t * t * t;
    case Ease::OutCubic:
      return 1 - back * back * back;
    case Ease::InOutCubic:
      return t < 0.5f ? 4 * t * t * t : 1 - 4 * back * back * back;
    case Ease::InBack:
      // Leaves the range 0 to 1: at t = 0.5 it is about -0.088, a swing backwards before the
      // start. OutBack mirrors it with about 1.088, past the end.
      return t * t * ((kBack + 1) * t - kBack);
    case Ease::OutBack:
      return 1 - back * back * ((kBack + 1) * back - kBack);
  }
  return t;
}

}  // namespace citywalk
