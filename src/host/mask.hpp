#pragma once
#include "host/component.hpp"
#include "host/fields.hpp"

namespace citywalk {

// Cuts off what the node's children draw outside its rectangle.
class Mask : public Component {
 public:
  float cornerRadius = 0;
  FIELDS(Mask, Component, cornerRadius)
};

}  // namespace citywalk
