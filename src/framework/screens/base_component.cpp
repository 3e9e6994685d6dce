#include "framework/screens/base_component.hpp"

namespace citywalk {
HOST_COMPONENT(CtrlContainers);

void BaseComponent::OnStart() {
  Loading();
  if (std::exchange(IsLoaded, true)) return;
  Loaded();
}

}  // namespace citywalk
