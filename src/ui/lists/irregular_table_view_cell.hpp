#pragma once
#include "framework/screens/base_component.hpp"
#include "host/base/event.hpp"

namespace citywalk {

// Base of the cells whose size depends on what they show.
class IrregularTableViewCell : public BaseComponent {
 public:
  int Id = 0;         // place in its view's pool
  int DataIndex = 0;  // what it shows; in a waterfall the row in its column
  int Column = 0;
  glm::vec2 sizeDelta{0};  // its node's size when last seen
  Callback<> OnChangeCellSize;
  FIELDS(IrregularTableViewCell, BaseComponent)

  virtual void Init() {}
  virtual glm::vec2 GetSize() const { return node().Size(); }
  void IsShow(bool shown);  // or far off to the right

  void OnCreate() override;
  void OnUpdate() override;
};

// A cell of this kind on a copy of the template, which may have none of its own.
IrregularTableViewCell& AddCell(Node& original, Node& parent, int id);

}  // namespace citywalk
