#include "ui/lists/cell_column.hpp"

#include "host/layout/arranger.hpp"
#include "ui/lists/list_edge.hpp"
#include "ui/lists/row_filling.hpp"

namespace citywalk {

void CellColumn::Load(int count) {
  for (auto& cell : std::exchange(cells_, {})) putAside(cell);
  count_ = count;
  first_ = 0;
  begins_ = {Begin};
  shift_ = 0;
}

void CellColumn::Refresh(int count) {
  count_ = count;
  begins_.resize(std::min(seen(), count) + 1);
  while (!cells_.empty() && next() > count) {
    putAside(cells_.back());
    cells_.pop_back();
  }
  for (int row = first_; row < next(); ++row) draw(row);
}

void CellColumn::MoveBegin(float begin) {
  for (float& each : begins_) each += begin - Begin;
  Begin = begin;
  for (int row = first_; row < next(); ++row) place(row);
}

bool CellColumn::Step(float from, float to) {
  if (count_ == 0) return false;
  from_ = from;
  from -= Ahead;
  to += Ahead;
  int top = static_cast<int>(std::ranges::upper_bound(begins_, from) - begins_.begin()) - 1;
  top = std::clamp(top, 0, count_ - 1);
  if (top < first_ - 1 || top > next())  // a jump: none of them is near
    for (auto& cell : std::exchange(cells_, {})) putAside(cell);
  if (cells_.empty()) first_ = top;

  if (next() < count_ && begins_[next()] < to) {
    Ref<Cell> cell;
    if (cells_.size() > 1 && begins_[first_ + 1] - Spacing <= from) {
      cell = cells_.front();
      cells_.pop_front();
      ++first_;
    }
    cells_.push_back(cell ? cell : spare());
    draw(next() - 1);
    return true;
  }
  if (first_ > 0 && begins_[first_] - Spacing > from) {
    Ref<Cell> cell;
    if (cells_.size() > 1 && begins_[next() - 1] >= to) {
      cell = cells_.back();
      cells_.pop_back();
    }
    cells_.push_front(cell ? cell : spare());
    draw(--first_);
    return true;
  }
  return false;
}

void CellColumn::draw(int row) {
  Cell& cell = *cells_[row - first_];
  if (row == seen()) begins_.push_back(begins_.back() + Template->Size()[Vertical] + Spacing);
  cell.DataIndex = row;
  cell.node().SetActive(true);
  HangFrom(cell.node(), ListEdge(Vertical));
  place(row);
  RowFilling::Begin(cell.node());
  Draw(cell, row);
  LayOutNow(cell.node());
  resize(row, lengthOf(cell));
}

void CellColumn::Measure() {
  if (!std::exchange(resized_, false)) return;
  for (int row = first_; row < next(); ++row) resize(row, lengthOf(*cells_[row - first_]));
}

float CellColumn::lengthOf(const Cell& cell) const {
  float length = cell.GetSize()[Vertical];
  return length < 0.1f ? Least : length;
}

void CellColumn::resize(int row, float length) {
  float more = length + Spacing - (begins_[row + 1] - begins_[row]);
  if (std::abs(more) < 0.01f) return;
  if (begins_[row] < from_) shift_ += more;
  for (int i = row + 1; i <= seen(); ++i) begins_[i] += more;
  for (int i = std::max(row + 1, first_); i < next(); ++i) place(i);
}

void CellColumn::place(int row) {
  float begin = begins_[row];
  cells_[row - first_]->node().SetAnchoredPosition(Vertical ? glm::vec2(0, -begin) : glm::vec2(begin, 0));
}

void CellColumn::putAside(Ref<Cell> cell) {
  RowFilling::Begin(cell->node());
  cell->node().SetActive(false);
  spares_.push_back(cell);
}

Ref<CellColumn::Cell> CellColumn::spare() {
  if (spares_.empty()) {
    Cell& made = AddCell(*Template, *Parent, made_++);
    made.OnChangeCellSize = [this] { resized_ = true; };
    return made;
  }
  Ref<Cell> cell = spares_.back();
  spares_.pop_back();
  return cell;
}

float CellColumn::End() const { return seen() == 0 ? Begin : begins_.back() - Spacing; }

}  // namespace citywalk
