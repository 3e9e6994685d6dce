#pragma once
#include "host/stage/node.hpp"

namespace citywalk {

// What a layout must hold: the node at this path, or its component. Where it's missing, the step that needs
// it ends.
inline Node& Part(const Node& whole, std::string_view path) {
  if (Node* part = whole.Find(path)) return *part;
  throw std::logic_error(fmt::format("{} is used, but its layout has no {} in it", whole.Name(), path));
}
template <class T>
T& Part(const Node& whole) {
  return *Ref(whole.Get<T>());
}
template <class T>
T& Part(const Node& whole, std::string_view path) {
  return Part<T>(Part(whole, path));
}

}  // namespace citywalk
