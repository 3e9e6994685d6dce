#include "app/points/layers/map_point_ai.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(MapPointAi);

void MapPointAi::OnUpdate() {
  constexpr float kNear = 0.1f;
  if (still_.HasCome()) mIsBack_ = true;
  glm::vec2 target = mIsBack_ ? mOrign : mEnd, scale = node().LocalScale();
  scale = glm::mix(scale, target, host().Clock.Step() * mAniSpeed);
  node().SetLocalScale({scale, 1});
  if (std::abs(scale.x - target.x) < kNear) mIsBack_ = !mIsBack_;
}

}  // namespace citywalk
