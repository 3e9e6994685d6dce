#pragma once
#include "host/data/fields.hpp"
#include "host/drawing/brush.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// What a node looks like. Fields may be changed at any time; the next frame shows it.
class Graphic : public Component {
 public:
  Color color;
  bool takesTaps = true;
  std::shared_ptr<Material> material;  // perhaps shared with others

  Material& OwnMaterial();  // nobody else sees its changes

  // In the node's coordinates
  virtual void Paint(Brush& brush) = 0;
  // Nothing is painted outside; TouchLook when it changes
  virtual Rect Bounds() const { return node().LocalRect(); }
  // Tells looks apart of which the node learnt nothing: whoever sets a field doesn't touch it
  virtual std::size_t LookHash() const;
  virtual bool Holds(glm::vec2 point) const { return node().LocalRect().Contains(point); }  // for taps

  FIELDS(Graphic, Component, color, takesTaps, material)
};

}  // namespace citywalk
