#pragma once
#include <deque>

#include "ui/lists/irregular_table_view_cell.hpp"

namespace citywalk {

// Records below (or beside) each other in cells that differ in size, of which only those in view exist. It
// remembers where every record stands that was ever seen, so a cell that comes back in another size moves
// what follows, and nothing lies over anything or leaves a gap.
class CellColumn {
 public:
  using Cell = IrregularTableViewCell;

  // Prepare
  Ref<Node> Parent, Template;
  bool Vertical = true;
  float Begin = 0, Spacing = 0;              // before the first record, between two
  float Ahead = 0;                           // how far out of view cells are drawn already
  float Least = 1;                           // the size of a cell that has none
  std::function<void(Cell&, int row)> Draw;  // fills a cell

  // Records
  void Load(int count);     // all anew
  void Refresh(int count);  // those in view are drawn again, where they are
  void Grow(int count) { count_ = count; }
  void MoveBegin(float begin);  // with all that follows
  int Count() const { return count_; }

  // Draws one record that is missing in view, which reaches from here to there; false when none is.
  bool Step(float from, float to);
  void Measure();  // follows cells that have changed their size
  // How far records before them have moved all in view since this was last asked
  float TakeShift() { return std::exchange(shift_, 0.0f); }

  float End() const;  // of the last record that was ever seen
  bool Whole() const { return seen() == count_; }
  bool Shows(int row) const { return row >= first_ && row < next(); }

 private:
  int seen() const { return static_cast<int>(begins_.size()) - 1; }
  int next() const { return first_ + static_cast<int>(cells_.size()); }
  float lengthOf(const Cell& cell) const;
  void draw(int row);
  void resize(int row, float length);
  void place(int row);
  void putAside(Ref<Cell> cell);
  Ref<Cell> spare();

  int count_ = 0, first_ = 0, made_ = 0;
  std::deque<Ref<Cell>> cells_;    // of the records from `first_` on
  std::vector<Ref<Cell>> spares_;  // switched off
  std::vector<float> begins_{0};   // of each record seen, and of the next
  float from_ = 0, shift_ = 0;
  bool resized_ = false;
};

}  // namespace citywalk
