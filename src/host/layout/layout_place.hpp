#pragma once
#include <pugixml.hpp>
#include <string_view>

#include "host/stage/node.hpp"

namespace citywalk {

// The attributes of a layout that set a node's rectangle. Along each axis two of edge, opposite edge and size
// are enough: a missing edge is the parent's, a size alone stands in the middle.
class LayoutPlace {
 public:
  static bool Knows(std::string_view attribute);
  static bool IsEdge(std::string_view attribute);
  // Whether the element leaves this attribute anything to say.
  static bool HasRoom(pugi::xml_node element, std::string_view attribute);

  // False when two others fix that axis already.
  bool Set(std::string_view attribute, float value);
  void SetAnchors(glm::vec4 anchors) { anchors_ = anchors; }
  void Apply(Node& node) const;

 private:
  struct Axis {
    std::optional<float> Low, High, Size, Shift;
  };
  Axis axes_[2];
  std::optional<glm::vec4> anchors_;
};

}  // namespace citywalk
