#include "ui/lists/irregular_table_view.hpp"

#include "host/layout/arranger.hpp"
#include "ui/lists/list_edge.hpp"
#include "ui/lists/row_filling.hpp"

namespace citywalk {
HOST_COMPONENT(IrregularTableView);

void IrregularTableView::prepare() {
  if (std::exchange(prepared_, true)) return;
  if (!ScrollRect) ScrollRect = Get<ScrollArea>();
  ScrollRect->horizontal = !IsVertical();
  ScrollRect->vertical = IsVertical();
  glm::vec2 size = content().Size();
  content().PinToEdge(IsVertical() ? citywalk::Node::Edge::Top : citywalk::Node::Edge::Left, 0, 0);
  content().SetPivot(ListEdge(IsVertical()));
  size[axis()] = 0;
  content().SetSize(size);
  content().SetAnchoredPosition({0, 0});
}

void IrregularTableView::Load(int count, bool reLoad, bool resetWrap) {
  prepare();
  dataCount = count;
  if (cellPool.empty()) makePool();
  if (resetWrap) {
    ScrollRect->StopMovement();
    content().SetAnchoredPosition({0, 0});
  }
  if (reLoad) return layOut();
  recycle(true);
  recycle(true);
  updateContentSize();
}

void IrregularTableView::makePool() {
  viewPortSize = node().Size();
  float length = std::max(cellTemplate->Size()[axis()], 1.0f);
  int cells = static_cast<int>(viewPortSize[axis()] / length) + 2;
  for (int i = 0; i < cells; ++i) cellPool.push_back(AddCell(*cellTemplate, content(), i));
}

void IrregularTableView::layOut() {
  for (auto& cell : cellPool) {
    RowFilling::Begin(cell->node());
    cell->node().SetActive(false);
  }
  float begin = IsVertical() ? top : left;
  for (showCells = 0; showCells < dataCount; ++showCells) {
    if (showCells == static_cast<int>(cellPool.size())) {  // cells may turn out smaller than their template
      if (begin > beginOf(*cellPool[0]) + cellPool[0]->node().Size()[axis()] + viewPortSize[axis()]) break;
      cellPool.push_back(AddCell(*cellTemplate, content(), showCells));
    }
    fill(*cellPool[showCells], showCells);
    put(*cellPool[showCells], begin);
    begin += stepOf(*cellPool[showCells]);
  }
  frontId = 0;
  rearId = showCells - 1;
  updateContentSize();
}

void IrregularTableView::fill(IrregularTableViewCell& cell, int index) {
  cell.DataIndex = index;
  cell.node().SetActive(true);
  RowFilling::Begin(cell.node());
  SetCellCallback(&cell, index);
  LayOutNow(cell.node());
}

void IrregularTableView::put(IrregularTableViewCell& cell, float begin) {
  HangFrom(cell.node(), ListEdge(IsVertical()));
  cell.node().SetAnchoredPosition(IsVertical() ? glm::vec2(0, -begin) : glm::vec2(begin, 0));
}

float IrregularTableView::offset() const {
  glm::vec2 position = content().AnchoredPosition();
  return IsVertical() ? position.y : -position.x;
}

float IrregularTableView::beginOf(const IrregularTableViewCell& cell) const {
  glm::vec2 position = cell.node().AnchoredPosition();
  return IsVertical() ? -position.y : position.x;
}

bool IrregularTableView::IsTheRearCellShow() const {
  return rearId >= 0 && rearId < showCells && cellPool[rearId]->DataIndex == dataCount - 1;
}

void IrregularTableView::OnLateUpdate() {
  glm::vec2 position = content().AnchoredPosition();
  bool moved = glm::distance(position, lastPos) >= 0.001f;
  if (!moved && !behind_) return;
  if (moved) forward_ = IsVertical() ? position.y >= lastPos.y : position.x <= lastPos.x;
  lastPos = position;
  if (dataCount == 0) return;
  behind_ = recycle(forward_);
  updateContentSize();
  OnScrollValueChanged({0, 0});
}

// The cell that has left the view at one end goes to the other.
bool IrregularTableView::recycle(bool forward) {
  if (showCells == 0) return false;
  IrregularTableViewCell &front = *cellPool[frontId], &rear = *cellPool[rearId];
  if (forward) {
    bool passed = offset() - beginOf(front) > front.node().Size()[axis()];
    if (!passed || front.DataIndex + showCells >= dataCount) return false;
    float begin = beginOf(rear) + stepOf(rear);
    fill(front, front.DataIndex + showCells);
    put(front, begin);
    rearId = front.Id;
    frontId = (front.Id + 1) % showCells;
  } else {
    bool ahead = beginOf(rear) - offset() > viewPortSize[axis()];
    if (!ahead || rear.DataIndex < showCells) return false;
    fill(rear, rear.DataIndex - showCells);
    put(rear, beginOf(front) - stepOf(rear));
    frontId = rear.Id;
    rearId = (rear.Id + showCells - 1) % showCells;
  }
  return true;
}

// Until the last record is reached, the list goes on a little further than can be seen.
void IrregularTableView::updateContentSize() {
  float length = offset() + 1.1f * viewPortSize[axis()];
  if (showCells == 0) length = 0;
  if (IsTheRearCellShow()) {
    auto& rear = *cellPool[rearId];
    length = std::min(length, (IsVertical() ? bottom : right) + beginOf(rear) + rear.GetSize()[axis()]);
  }
  glm::vec2 size = content().Size();
  size[axis()] = length;
  content().SetSize(size);
}

}  // namespace citywalk
