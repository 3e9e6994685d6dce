#include "host/host.hpp"
#include "host/input.hpp"
#include "host/touch_area.hpp"

namespace citywalk {
namespace {

void Look(Node& node, glm::vec2 point, std::vector<Node*>& found) {
  if (!node.ActiveInTree() || node.Alpha() <= 0 || node.LocalScale().x == 0 || node.LocalScale().y == 0)
    return;
  for (int i = node.ChildCount(); i-- > 0;) Look(*node.Child(i), point, found);
  auto* area = node.Get<TouchArea>();
  if (area && area->Running() && area->takesTaps && node.LocalRect().Contains(node.FromWorld({point, 0})))
    found.push_back(&node);
}

}  // namespace

std::vector<Node*> Input::NodesAt(glm::vec2 point) const {
  std::vector<Node*> found;
  Look(host().Root, point, found);
  return found;
}

}  // namespace citywalk
