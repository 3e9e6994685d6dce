#include "ui/lists/irregular_table_view.hpp"

#include "ui/lists/list_edge.hpp"

namespace citywalk {
HOST_COMPONENT(IrregularTableView);

void IrregularTableView::prepare() {
  if (std::exchange(prepared_, true)) return;
  if (!ScrollRect) ScrollRect = Get<ScrollArea>();
  ScrollRect->horizontal = !IsVertical();
  ScrollRect->vertical = IsVertical();
  glm::vec2 size = content().Size();
  content().PinToEdge(IsVertical() ? Node::Edge::Top : Node::Edge::Left, 0, 0);
  content().SetPivot(ListEdge(IsVertical()));
  size[IsVertical()] = 0;
  content().SetSize(size);
  content().SetAnchoredPosition({0, 0});
  cells_.Parent = content();
  cells_.Template = cellTemplate;
  cells_.Vertical = IsVertical();
  cells_.Draw = [this](IrregularTableViewCell& cell, int index) { SetCellCallback(&cell, index); };
}

void IrregularTableView::Load(int count, bool reLoad, bool resetWrap) {
  prepare();
  cells_.Begin = startSpace;
  cells_.Spacing = curSpacing();
  if (resetWrap) {
    ScrollRect->StopMovement();
    content().SetAnchoredPosition({0, 0});
  }
  if (reLoad)
    cells_.Load(count);
  else if (count < DataCount())
    cells_.Refresh(count);
  else
    cells_.Grow(count);
  follow();
}

float IrregularTableView::offset() const {
  glm::vec2 position = content().AnchoredPosition();
  return IsVertical() ? position.y : -position.x;
}

void IrregularTableView::OnLateUpdate() {
  glm::vec2 position = content().AnchoredPosition();
  bool moved = glm::distance(position, lastPos_) >= 0.001f;
  if (moved) forward_ = IsVertical() ? position.y >= lastPos_.y : position.x <= lastPos_.x;
  follow();
  lastPos_ = content().AnchoredPosition();
  if (moved && DataCount() > 0) OnScrollValueChanged({0, 0});
}

void IrregularTableView::follow() {
  cells_.Measure();
  do {
    float way = cells_.TakeShift();
    ScrollRect->Shift(IsVertical() ? glm::vec2(0, way) : glm::vec2(-way, 0));
  } while (cells_.Step(offset(), offset() + ViewPortSize()[IsVertical()]));
  updateContentSize();
}

// Until the last record is known, the list goes on a little further than can be seen.
void IrregularTableView::updateContentSize() {
  float length = cells_.Whole() ? cells_.End() + endSpace : offset() + 1.1f * ViewPortSize()[IsVertical()];
  if (DataCount() == 0) length = 0;
  glm::vec2 size = content().Size();
  size[IsVertical()] = length;
  content().SetSize(size);
}

}  // namespace citywalk
