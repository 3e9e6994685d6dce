#include <ranges>

#include "host/host.hpp"
#include "host/input.hpp"
#include "host/screen.hpp"

namespace citywalk {

std::vector<Node*> Input::NodesAt(glm::vec2 point) const {
  std::vector<Node*> found;
  for (const SeenGraphic& seen : std::views::reverse(host().Screen.Seen()))
    if (seen.Holds(point) && seen.Graphic->takesTaps) found.push_back(&seen.Graphic->node());
  return found;
}

}  // namespace citywalk
