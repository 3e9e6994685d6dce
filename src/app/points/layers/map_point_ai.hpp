#pragma once
#include "framework/utils/stillness.hpp"
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Swells and shrinks, over and over, until nobody touches the screen any more.
class MapPointAi : public Component {
 public:
  float mAniSpeed = 1;
  glm::vec2 mOrign{1}, mEnd{1.45f, 1.4f};
  FIELDS(MapPointAi, Component, mAniSpeed, mOrign, mEnd)

  void OnUpdate() override;

 private:
  bool mIsBack_ = false;
  Stillness still_;
};

}  // namespace citywalk
