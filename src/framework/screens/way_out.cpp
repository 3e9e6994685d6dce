#include "framework/screens/way_out.hpp"

namespace citywalk {
HOST_COMPONENT(WayOut);

Node* WayOut::Front(const Node& page) {
  auto seen = page.GetBelow<WayOut>(false);
  return seen.empty() ? nullptr : &seen.back()->node();
}

}  // namespace citywalk
