#pragma once
#include "host/controls/scroll_area.hpp"
#include "ui/lists/irregular_table_view_cell.hpp"

namespace citywalk {

// Columns of cells that differ in height; the records go to them in turn. Each column has the few cells that
// can be seen, one of which is placed in each frame.
class WaterfallTableView : public Component {
 public:
  // Without `reLoad` the cells that are shown stay, and those for new records join them.
  void Load(int count, bool reLoad, bool resetWrap);
  int DataCount = 0;

  Callback<IrregularTableViewCell*, int> SetCellCallback;  // fill this cell
  Callback<glm::vec2> OnScrollValueChanged;

  // Measures
  void SetTop(float value) { top = value; }
  float Bottom() const { return bottom; }
  float LoadMoreLength() const { return loadMoreLength; }
  void SetLoadMoreLength(float length);
  glm::vec2 ViewPortSize() const { return viewPortSize; }
  glm::vec2 ContentSize() const { return content().Size(); }
  int MoveDir() const;  // 1: the visitor reads on
  Ref<citywalk::Node> MainContent;

  Ref<ScrollArea> ScrollRect;
  Ref<citywalk::Node> cellTemplate;
  float top = 0, bottom = 0, highDifferent = 0, centerSpacing = 0, spacing = 0, overTopDelt = 0,
        minCellSize = 0;
  int flowCount = 2;
  FIELDS(WaterfallTableView, Component, ScrollRect, cellTemplate, top, bottom, highDifferent, centerSpacing,
         spacing, overTopDelt, minCellSize, flowCount)

  void OnCreate() override { prepare(); }
  void OnLateUpdate() override;

 private:
  using Cell = IrregularTableViewCell;
  struct Flow {
    Ref<citywalk::Node> Column;
    std::vector<Ref<Cell>> Pool;
    int DataCount = 0;
    int Shown = 0;  // the first of the pool are in use, as a ring
    int Front = 0, Rear = 0;
    bool Complete() const { return Shown == std::min(DataCount, static_cast<int>(Pool.size())); }
  };
  citywalk::Node& content() const { return *ScrollRect->content; }
  void prepare();  // also for a list that is filled before it is shown
  void buildFlows();
  void growPools();
  Task<> placeCells(Scope& placing);
  void place(Flow& flow, int column);
  bool complete() const;
  bool fills(const Flow& flow) const;
  void fill(Cell& cell, int row);
  void onValueChanged(glm::vec2 position);
  void recycle(int threshold);
  bool recycleForward(Flow& flow);
  bool recycleBack(Flow& flow);
  float stepOf(const Cell& cell) const { return cell.GetSize().y + spacing; }
  void resetAllCellPos();
  void updateContentSize();

  std::vector<Flow> flows;
  glm::vec2 viewPortSize{0};
  float loadMoreLength = 0, maxContentSizeDelta = 0;
  float seen_at_ = 0;    // the content's position at the last scroll step
  int moved_ = 0;        // and its direction
  bool behind_ = false;  // a jump has left more cells to move
  Scope placing_{*this};
};

}  // namespace citywalk
