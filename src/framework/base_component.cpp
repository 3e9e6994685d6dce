#include "framework/base_component.hpp"

namespace citywalk {

void BaseComponent::OnStart() {
  Loading();
  if (std::exchange(IsLoaded, true)) return;
  Loaded();
}

}  // namespace citywalk
