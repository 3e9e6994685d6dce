#pragma once
#include "host/controls/scroll_area.hpp"
#include "ui/lists/irregular_table_view_cell.hpp"

namespace citywalk {

enum class Direction { Horizontal = 0, Vertical = 1 };
BOOST_DESCRIBE_ENUM(Direction, Horizontal, Vertical)

// A list of any length whose cells differ in size. A ring of cells, each placed against its neighbour, moves
// along with the visitor.
class IrregularTableView : public Component {
 public:
  void Load(int count, bool reLoad, bool resetWrap);

  Callback<IrregularTableViewCell*, int> SetCellCallback;  // fill this cell
  Callback<glm::vec2> OnScrollValueChanged;

  int DataCount() const { return dataCount; }
  glm::vec2 ViewPortSize() const { return viewPortSize; }
  bool IsVertical() const { return direction == Direction::Vertical; }
  int MoveDir() const { return forward_ ? 1 : -1; }  // 1: the visitor reads on
  float curSpacing() const { return spacing[axis()]; }
  bool IsTheRearCellShow() const;  // the last record is among the cells

  Ref<ScrollArea> ScrollRect;
  Ref<citywalk::Node> cellTemplate;
  citywalk::Direction direction = Direction::Vertical;
  float left = 0, right = 0, top = 0, bottom = 0;
  glm::vec2 spacing{0};
  FIELDS(IrregularTableView, Component, ScrollRect, cellTemplate, direction, left, right, top, bottom,
         spacing)

  void OnCreate() override { prepare(); }
  void OnLateUpdate() override;

 private:
  int axis() const { return IsVertical() ? 1 : 0; }
  citywalk::Node& content() const { return *ScrollRect->content; }
  // Along the list, from its beginning
  float offset() const;
  float beginOf(const IrregularTableViewCell& cell) const;
  float stepOf(const IrregularTableViewCell& cell) const { return cell.GetSize()[axis()] + curSpacing(); }
  void prepare();  // also for a list that is filled before it is shown
  void makePool();
  void layOut();
  bool recycle(bool forward);
  void fill(IrregularTableViewCell& cell, int index);
  void put(IrregularTableViewCell& cell, float begin);
  void updateContentSize();

  std::vector<Ref<IrregularTableViewCell>> cellPool;
  int showCells = 0;  // the first of the pool
  int dataCount = 0, frontId = 0, rearId = 0;
  glm::vec2 viewPortSize{0}, lastPos{0};
  bool prepared_ = false;
  bool forward_ = true, behind_ = false;  // a jump has left more cells to move
};

}  // namespace citywalk
