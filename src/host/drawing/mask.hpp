#pragma once
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Cuts off what the node's children draw outside its rectangle.
class Mask : public Component {
 public:
  float cornerRadius = 0;
  FIELDS(Mask, Component, cornerRadius)
};

}  // namespace citywalk
