#pragma once
#include <string>
#include <vector>

#include "host/data/fields.hpp"
#include "host/stage/component.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {

enum class AnimatedValue { X, Y, Scale, Rotation, Alpha };  // X and Y are the anchored position
BOOST_DESCRIBE_ENUM(AnimatedValue, X, Y, Scale, Rotation, Alpha)

struct AnimatorClip {
  std::string name;
  float length = 1;
  bool loop = false;
};
// In this clip the value goes from one number to another between two moments.
struct AnimatorMove {
  std::string clip;
  Ref<Node> node;  // the animator's own when none is set
  AnimatedValue value = AnimatedValue::Alpha;
  float from = 0, to = 1;
  float begin = 0, end = 1;
  citywalk::Ease ease = Ease::InOutSine;
};
// At this moment of the clip an operation of the animator's node is called.
struct AnimatorCall {
  std::string clip;
  float at = 0;
  std::string calls;
};
BOOST_DESCRIBE_STRUCT(AnimatorClip, (), (name, length, loop))
BOOST_DESCRIBE_STRUCT(AnimatorMove, (), (clip, node, value, from, to, begin, end, ease))
BOOST_DESCRIBE_STRUCT(AnimatorCall, (), (clip, at, calls))

// Plays clips that a layout describes. Enabling it plays the first one from the beginning.
class Animator : public Component {
 public:
  std::vector<AnimatorClip> clips;
  std::vector<AnimatorMove> moves;
  std::vector<AnimatorCall> calls;
  FIELDS(Animator, Component, clips, moves, calls)

  // Fades from where things are during so many seconds. A clip that doesn't exist is logged.
  void Play(const std::string& clip, float fade = 0);
  bool Playing(std::string_view clip) const { return playing_ && playing_->name == clip; }
  float Length(std::string_view clip) const;  // 0 when there is none of this name; the last of several

  void OnEnable() override;
  void OnUpdate() override;

 private:
  const AnimatorClip* find(std::string_view clip) const;
  void show(const AnimatorMove& move, float value);
  void callBetween(const std::string& clip, float after, float until);

  std::optional<AnimatorClip> playing_;
  std::vector<float> before_;  // the moved values when the clip began
  float time_ = 0, fade_ = 0;
};

}  // namespace citywalk
