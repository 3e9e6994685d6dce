#include "app/ar/scene/model_display.hpp"

#include "host/space/collider.hpp"

namespace citywalk {
HOST_COMPONENT(ModelDisplay);

void ModelDisplay::OnCreate() {
  if (!Get<Collider>()) node().Add<BoxCollider>().size = {10, 10, 2};
}

void ModelDisplay::PlayAni(AniNameDefine define) {
  const char* clip = boost::describe::enum_to_string(define, "");
  if (auto* animator = Get<Animator>(); animator && animator->Length(clip) > 0) animator->Play(clip, 0.3f);
}

}  // namespace citywalk
