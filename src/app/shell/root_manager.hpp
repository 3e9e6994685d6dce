#pragma once
#include "host/component.hpp"

namespace citywalk {

// Adds to the kernel what needs the services: the word filter, the socket's other half, the managers.
class RootManager : public Component {
 public:
  void OnCreate() override;
};

}  // namespace citywalk
