#pragma once
#include "host/stage/animator.hpp"

namespace citywalk {

enum class AniNameDefine { ScissorsHand, Stand, StandAtAttention };
BOOST_DESCRIBE_ENUM(AniNameDefine, ScissorsHand, Stand, StandAtAttention)

// On a figure: what it can do, and what a ball meets.
class ModelDisplay : public Component {
 public:
  static constexpr std::pair<AniNameDefine, const char*> AniNames[] = {
      {AniNameDefine::Stand, "站立"},
      {AniNameDefine::ScissorsHand, "剪刀手"},
      {AniNameDefine::StandAtAttention, "立正"}};

  bool HasAnimation() const { return Get<Animator>(); }
  void PlayAni(AniNameDefine define);

  void OnCreate() override;
};

}  // namespace citywalk
