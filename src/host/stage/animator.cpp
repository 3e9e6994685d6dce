/*
 * Moves numbers of nodes along the timeline of one clip and calls operations at set moments. Play
 * copies the clip, notes the present values and shows the start; OnUpdate then advances the time,
 * shows the moves that are due and finally makes the calls. Both go through show, which blends in
 * the noted values during a fade, and callBetween, which may lead back into Play.
 */
#include "host/stage/animator.hpp"

#include "host/base/log.hpp"
#include "host/host.hpp"
#include "host/stage/operations.hpp"

namespace citywalk {

HOST_COMPONENT(Animator);

namespace {

float ValueOf(const Node& node, AnimatedValue value) {
  switch (value) {
    case AnimatedValue::X:
      return node.AnchoredPosition().x;
    case AnimatedValue::Y:
      return node.AnchoredPosition().y;
    case AnimatedValue::Scale:
      return node.LocalScale().x;
    case AnimatedValue::Rotation:
      return node.LocalAngles().z;
    case AnimatedValue::Alpha:
      return node.Alpha();
  }
  return 0;
}

void SetValue(Node& node, AnimatedValue value, float to) {
  switch (value) {
    case AnimatedValue::X:
      // The other coordinate is passed on as it is, so that an X move and a Y move can run on one
      // node together.
      return node.SetAnchoredPosition({to, node.AnchoredPosition().y});
    case AnimatedValue::Y:
      return node.SetAnchoredPosition({node.AnchoredPosition().x, to});
    case AnimatedValue::Scale:
      return node.SetScale(to);
    case AnimatedValue::Rotation:
      return node.SetRotation(to);
    case AnimatedValue::Alpha:
      return node.SetAlpha(to);
  }
}

}  // namespace

const AnimatorClip* Animator::find(std::string_view clip) const {
  auto found = std::find_if(clips.rbegin(), clips.rend(), [&](auto& each) { return each.name == clip; });
  return found == clips.rend() ? nullptr : &*found;
}

float Animator::Length(std::string_view clip) const {
  const AnimatorClip* found = find(clip);
  return found ? found->length : 0;
}

void Animator::OnEnable() {
  if (!clips.empty()) Play(clips.front().name);
}

// Each value starts as its first move in the clip says, however late that one begins.
void Animator::Play(const std::string& name, float fade) {
  const AnimatorClip* clip = find(name);
  if (!clip) return LogWarning("{}: no clip \"{}\"", node().Name(), name);
  playing_ = *clip;
  time_ = 0;
  fade_ = fade;
  before_.clear();
  // All values are noted before any is changed, one for each move of every clip, because show
  // finds them by the move's index. The list of moves must therefore keep its length and order
  // during a fade.
  for (auto& move : moves) before_.push_back(ValueOf(move.node ? *move.node : node(), move.value));
  // Backwards, so that among several moves of one value the first in the list is written last and
  // stays.
  for (size_t i = moves.size(); i-- > 0;)
    if (moves[i].clip == name) show(moves[i], moves[i].from);
  // The lower bound is left out of the span, so -1 is what lets calls at 0 through.
  callBetween(name, -1, 0);
}

void Animator::OnUpdate() {
  if (!playing_) return;
  // A copy, because a call at the end of this method may play another clip and replace playing_.
  AnimatorClip clip = *playing_;
  float before = time_;
  time_ += host().Clock.Step();
  bool over = time_ >= clip.length - 1e-4f;
  float now = over ? clip.length : time_;
  for (auto& move : moves) {
    // A move is shown once more in the frame that passes its end, so it arrives at its last value:
    // from 0.95 to 1.05 with end 1, the share is 1. During a fade finished moves go on being
    // shown, as the blend still changes them.
    if (move.clip != clip.name || now < move.begin || (before > move.end && time_ >= fade_)) continue;
    float length = move.end - move.begin;
    float share = length > 0 ? std::min((now - move.begin) / length, 1.0f) : 1;
    show(move, move.from + (move.to - move.from) * Eased(move.ease, share));
  }
  if (over && clip.loop) time_ = clip.length > 0 ? std::fmod(time_, clip.length) : 0;
  // Before the calls, so that a clip which one of them plays isn't wiped out here.
  if (over && !clip.loop) playing_.reset();
  callBetween(clip.name, before, now);
}

void Animator::show(const AnimatorMove& move, float value) {
  if (time_ < fade_) {
    // The move must be an element of moves, not a copy, or this index is meaningless. From an old
    // 0 to a value of 1, 0.1 s into a fade of 0.4 s gives 0.25. Without a fade the division is
    // never reached.
    float old = before_[&move - moves.data()];
    value = old + (value - old) * time_ / fade_;
  }
  SetValue(move.node ? *move.node : node(), move.value, value);
}

// A call may play another clip or end the animator.
void Animator::callBetween(const std::string& clip, float after, float until) {
  // Names are gathered first, since an operation may change what the loop reads. They run in the
  // order of the list, not of their times.
  std::vector<std::string> due;
  for (auto& call : calls)
    if (call.clip == clip && call.at > after && call.at <= until) due.push_back(call.calls);
  Ref<Node> alive = node();
  for (auto& operation : due)
    if (alive) CallOperation(*alive, operation);
}

}  // namespace citywalk
