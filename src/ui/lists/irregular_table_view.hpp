#pragma once
#include "host/controls/scroll_area.hpp"
#include "ui/lists/cell_column.hpp"
#include "ui/lists/row_filling.hpp"

namespace citywalk {

enum class Direction { Horizontal = 0, Vertical = 1 };
BOOST_DESCRIBE_ENUM(Direction, Horizontal, Vertical)

// A list of any length whose cells differ in size. Those that can be seen exist.
//
//   tales->Fill(town.tales, &TaleCell::Show);  // `draw` as DrawRow takes it
class IrregularTableView : public Component {
 public:
  template <class T, class Draw>
  void Fill(std::vector<T> records, Draw draw) {
    int count = static_cast<int>(records.size());
    SetCellCallback = [records = std::move(records), draw](IrregularTableViewCell* cell, int index) {
      DrawRow(cell->node(), draw, records.at(index));
    };
    Load(count, true, true);
  }
  // Without `reLoad` the cells that are shown stay as they are, and those for new records join them.
  void Load(int count, bool reLoad, bool resetWrap);

  Callback<IrregularTableViewCell*, int> SetCellCallback;  // fill this cell
  Callback<glm::vec2> OnScrollValueChanged;

  int DataCount() const { return cells_.Count(); }
  glm::vec2 ViewPortSize() const { return node().Size(); }
  bool IsVertical() const { return direction == Direction::Vertical; }
  int MoveDir() const { return forward_ ? 1 : -1; }  // 1: the visitor reads on
  float curSpacing() const { return spacing[IsVertical()]; }
  bool IsTheRearCellShow() const { return cells_.Shows(DataCount() - 1); }  // the last record has its cell

  Ref<ScrollArea> ScrollRect;
  Ref<Node> cellTemplate;
  citywalk::Direction direction = Direction::Vertical;
  float startSpace = 0, endSpace = 0;  // before the first cell, behind the last one
  glm::vec2 spacing{0};
  FIELDS(IrregularTableView, Component, ScrollRect, cellTemplate, direction, startSpace, endSpace, spacing)

  void OnCreate() override { prepare(); }
  void OnLateUpdate() override;

 private:
  Node& content() const { return *ScrollRect->content; }
  float offset() const;  // of the view, from the list's beginning
  void prepare();        // also for a list that is filled before it is shown
  void follow();
  void updateContentSize();

  CellColumn cells_;
  glm::vec2 lastPos_{0};
  bool prepared_ = false, forward_ = true;
};

}  // namespace citywalk
