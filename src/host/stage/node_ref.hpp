#pragma once
#include "host/stage/node.hpp"

namespace citywalk {

// The look-up table of a screen: its nodes by the keys that the layout gives them.
class NodeRef : public Component {
 public:
  // Null for a name that the layout doesn't define, with a line in the log.
  Ref<Node> operator[](std::string_view name) const;
  Node* FindLoosely(std::string_view name) const;  // without regard to case; null is no mistake

  void Set(std::string_view name, Node* node);  // a new name goes to the end
  void Remove(std::string_view name);
  void ChangeName(std::string_view name, std::string_view other);
  void Clear();

  // Side by side
  std::vector<std::string> Names;
  std::vector<Ref<Node>> Refs;
  FIELDS(NodeRef, Component, Names, Refs)

 private:
  std::ptrdiff_t placeOf(std::string_view name) const;  // -1 when unknown
};

}  // namespace citywalk
