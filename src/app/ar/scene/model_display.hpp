#pragma once
#include "host/stage/animator.hpp"

namespace citywalk {

enum class AniNameDefine { ScissorsHand, Stand, StandAtAttention };
BOOST_DESCRIBE_ENUM(AniNameDefine, ScissorsHand, Stand, StandAtAttention)

// On a figure: what it can do, and what a ball meets.
class ModelDisplay : public Component {
 public:
  bool HasAnimation() const { return Get<Animator>(); }
  void PlayAni(AniNameDefine define);

  void OnCreate() override;
};

}  // namespace citywalk
