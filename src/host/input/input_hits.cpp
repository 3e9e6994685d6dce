#include <ranges>

#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"
#include "host/input/tap_group.hpp"

namespace citywalk {
namespace {

bool LetsTapsThrough(const Node* node) {
  for (; node; node = node->Parent())
    if (auto* group = node->Get<TapGroup>(); group && group->Running() && !group->takesTaps) return true;
  return false;
}

}  // namespace

std::vector<Node*> Input::NodesAt(glm::vec2 point) const {
  std::vector<Node*> found;
  for (const SeenGraphic& seen : std::views::reverse(host().Screen.Seen()))
    if (seen.Holds(point) && seen.Graphic->takesTaps && !LetsTapsThrough(&seen.Graphic->node()))
      found.push_back(&seen.Graphic->node());
  return found;
}

}  // namespace citywalk
