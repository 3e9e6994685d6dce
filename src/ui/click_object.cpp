#include "ui/click_object.hpp"

#include "host/host.hpp"
#include "host/input.hpp"

namespace citywalk {

HOST_COMPONENT(ClickObject);
HOST_COMPONENT(CheckClickTarget);

void ClickObject::OnUpdate() {
  Input& input = host().Input;
  if (input.WentDown() && input.PressNode() && input.PressNode()->Name() == dragName)
    ClickDownCallBack(dragName);
}

void CheckClickTarget::AddTarget(citywalk::Node& target) {
  if (std::ranges::find(targets, &target, &Ref<citywalk::Node>::Get) == targets.end())
    targets.emplace_back(target);
}

bool CheckClickTarget::CheckTargets(citywalk::Node* hit) {
  bool known = hit && std::ranges::find(targets, hit, &Ref<citywalk::Node>::Get) != targets.end();
  OnHitTarget(hit, known);
  return known;
}

void CheckClickTarget::OnUpdate() {
  if (host().Input.WentDown()) CheckTargets(host().Input.PressNode());
}

}  // namespace citywalk
