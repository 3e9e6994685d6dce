#pragma once
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Draws the node and what is below in another order than the tree's: higher ones later, all others count as
// 0.
class Canvas : public Component {
 public:
  bool overrideSorting = false;
  int sortingOrder = 0;
  FIELDS(Canvas, Component, overrideSorting, sortingOrder)
};

}  // namespace citywalk
