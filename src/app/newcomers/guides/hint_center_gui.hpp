#pragma once
#include "framework/screens/base_gui.hpp"

namespace citywalk {

enum class HintType { HeadSetHint, PlayingMethod };

// One of two hints: [which].
class HintCenterGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;

 private:
  Ref<Node> headSetHint, playingMethod;
  FIELDS(HintCenterGui, BaseGui, headSetHint, playingMethod)
};

}  // namespace citywalk
