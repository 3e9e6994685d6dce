#pragma once
#include "host/brush.hpp"
#include "host/component.hpp"
#include "host/fields.hpp"

namespace citywalk {

// What a node looks like. Fields may be changed at any time; the next frame shows it.
class Graphic : public Component {
 public:
  Color color;
  bool takesTaps = true;
  std::shared_ptr<Material> material;  // perhaps shared with others

  Material& OwnMaterial();  // a copy that nobody else sees, made when first asked for

  // In the node's coordinates
  virtual void Paint(Brush& brush) const = 0;
  virtual Rect Bounds() const { return node().LocalRect(); }  // nothing is painted outside; a change needs TouchLook
  virtual bool Holds(glm::vec2 point) const { return node().LocalRect().Contains(point); }  // for taps

 private:
  bool own_material_ = false;
  FIELDS(Graphic, Component, color, takesTaps, material)
};

}  // namespace citywalk
