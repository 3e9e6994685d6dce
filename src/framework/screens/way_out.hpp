#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Marks a control that leads back, as of a dialog within a page: the back key taps the front one that is
// seen, and only without any the page's own.
class WayOut : public Component {
 public:
  static Node* Front(const Node& page);  // null when none is seen
};

}  // namespace citywalk
