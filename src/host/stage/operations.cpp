/*
 * Offers an operation to the node's components in order, without stopping at the first that knows
 * it.
 */
#include "host/stage/operations.hpp"

#include "host/base/log.hpp"

namespace citywalk {

void CallOperation(Node& node, const std::string& operation) {
  // Turns null if an operation destroys the node, which ends the loop.
  Ref<Node> alive = node;
  bool known = false;
  for (size_t i = 0; alive && i < alive->Components().size(); ++i) {
    Component& component = *alive->Components()[i];
    if (auto* named = dynamic_cast<NamedOperations*>(&component))
      Guard(component.Type().Name, [&] { known |= named->Call(operation); });
  }
  if (!known) LogWarning("{}: no component has the operation \"{}\"", node.Name(), operation);
}

}  // namespace citywalk
