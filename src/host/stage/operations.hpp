#pragma once
#include <string>

#include "host/stage/component.hpp"

namespace citywalk {

// What a component is besides, when layouts and animations may call its operations by name.
class NamedOperations {
 public:
  virtual ~NamedOperations() = default;
  virtual bool Call(const std::string& operation) = 0;  // false when there is none of this name
};

// On whichever component of the node knows it; a name that none knows goes to the log.
void CallOperation(Node& node, const std::string& operation);

}  // namespace citywalk
