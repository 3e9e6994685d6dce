#pragma once
#include "host/controls/scroll_area.hpp"
#include "ui/lists/cell_column.hpp"

namespace citywalk {

// Columns of cells that differ in height; the records go to them in turn. Only cells near the view exist, and
// each column draws one of them in a frame.
class WaterfallTableView : public Component {
 public:
  // Without `reLoad` the cells that are shown stay as they are, and those for new records join them.
  void Load(int count, bool reLoad, bool resetWrap);
  void Refresh(int count);  // other records in the same places: the cells that are shown are filled again
  int DataCount = 0;

  Callback<IrregularTableViewCell*, int> SetCellCallback;  // fill this cell
  Callback<glm::vec2> OnScrollValueChanged;

  // Measures
  void SetTop(float value);  // room for what stands before the first record
  float Bottom() const { return bottomSpace; }
  float LoadMoreLength() const { return loadMoreLength_; }
  void SetLoadMoreLength(float length);
  glm::vec2 ViewPortSize() const { return node().Size(); }
  glm::vec2 ContentSize() const { return content().Size(); }
  int MoveDir() const;  // 1: the visitor reads on
  Ref<Node> MainContent;

  Ref<ScrollArea> ScrollRect;
  Ref<Node> cellTemplate;  // the content's first child when none is set
  float topSpace = 0, bottomSpace = 0, highDifferent = 0, centerSpacing = 0, spacing = 0;
  float overTopDelt = 0;  // how far out of view cells are filled, beside one more of them
  float minCellSize = 1;  // of a cell without a height
  int flowCount = 2;
  FIELDS(WaterfallTableView, Component, ScrollRect, cellTemplate, topSpace, bottomSpace, highDifferent,
         centerSpacing, spacing, overTopDelt, minCellSize, flowCount)

  void OnCreate() override { prepare(); }
  void OnLateUpdate() override;

 private:
  Node& content() const { return *ScrollRect->content; }
  void prepare();  // also for a list that is filled before it is shown
  void buildFlows();
  int countIn(int flow) const { return (DataCount + flowCount - 1 - flow) / flowCount; }
  Task<> placeCells(Scope& placing);
  bool placeNext();
  void onValueChanged(glm::vec2 position);
  void updateContentSize();

  std::vector<CellColumn> flows_;
  float loadMoreLength_ = 0, maxContentSizeDelta_ = 0;
  float seen_at_ = 0;  // the content's position at the last scroll step
  int moved_ = 0;      // and its direction
  Scope placing_{*this};
};

}  // namespace citywalk
