#include "ui/lists/waterfall_table_view.hpp"

#include "host/layout/layout_groups.hpp"
#include "host/tasks/waits.hpp"
#include "ui/lists/list_edge.hpp"

namespace citywalk {
HOST_COMPONENT(WaterfallTableView);

namespace {
constexpr float kContentWidth = 750;

void HangFromTop(Node& node) {
  node.SetPivot(ListEdge(true));
  node.PinToEdge(Node::Edge::Top, 0, 0);
}
}  // namespace

void WaterfallTableView::prepare() {
  if (!flows_.empty()) return;
  if (!ScrollRect) ScrollRect = Get<ScrollArea>();
  if (!cellTemplate) cellTemplate = content().Child(0);
  cellTemplate->SetActive(false);
  ScrollRect->onValueChanged.Add(this, &WaterfallTableView::onValueChanged);
  ScrollRect->horizontal = false;
  ScrollRect->vertical = true;
  buildFlows();
}

void WaterfallTableView::buildFlows() {
  HangFromTop(content());
  glm::vec2 cell = cellTemplate->Size();
  Node& main = content().Add("MainFlow");
  HangFromTop(main);
  main.SetSize({(cell.x + centerSpacing) * static_cast<float>(flowCount) - centerSpacing, 0});
  main.SetAnchoredPosition({0, 0});
  main.Add<HorizontalLayout>().SetSpacing(centerSpacing);
  MainContent = main;
  flows_.resize(flowCount);
  for (int i = 0; i < flowCount; ++i) {
    Node& column = main.Add(fmt::format("Flow_{}", i));
    HangFromTop(column);
    column.SetSize(cell);
    CellColumn& flow = flows_[i];
    flow.Parent = column;
    flow.Template = cellTemplate;
    flow.Draw = [this, i](IrregularTableViewCell& shown, int row) {
      shown.Column = i;
      SetCellCallback(&shown, i + row * flowCount);
    };
  }
}

void WaterfallTableView::Load(int count, bool reLoad, bool resetWrap) {
  prepare();
  if (!reLoad && count < DataCount) return Refresh(count);
  DataCount = count;
  if (resetWrap) {
    ScrollRect->StopMovement();
    content().SetAnchoredPosition({0, 0});
  }
  if (reLoad) maxContentSizeDelta_ = 0;
  for (int i = 0; i < flowCount; ++i) {
    CellColumn& flow = flows_[i];
    flow.Begin = topSpace;
    flow.Spacing = spacing;
    flow.Least = minCellSize;
    flow.Ahead = overTopDelt + cellTemplate->Height();
    reLoad ? flow.Load(countIn(i)) : flow.Grow(countIn(i));
  }
  placing_.End();
  placeCells(placing_);
}

void WaterfallTableView::Refresh(int count) {
  prepare();
  DataCount = count;
  maxContentSizeDelta_ = 0;
  for (int i = 0; i < flowCount; ++i) flows_[i].Refresh(countIn(i));
  placing_.End();
  placeCells(placing_);
}

// It also runs while the list isn't shown yet.
Task<> WaterfallTableView::placeCells(Scope& placing) {
  while (placeNext()) co_await NextFrame();
}

void WaterfallTableView::OnLateUpdate() {
  for (auto& flow : flows_) flow.Measure();
  if (placing_.Empty()) placeCells(placing_);
}

bool WaterfallTableView::placeNext() {
  float from = content().AnchoredPosition().y, to = from + ViewPortSize().y, shift = 0;
  bool placed = false;
  for (auto& flow : flows_) {
    placed |= flow.Step(from, to);
    shift += flow.TakeShift();
  }
  // Columns that move alone can't take the view along.
  if (flowCount == 1) {
    maxContentSizeDelta_ += shift;
    ScrollRect->Shift({0, shift});
  }
  updateContentSize();
  return placed;
}

// The wheel, the scroll bar and code move the content without any velocity.
int WaterfallTableView::MoveDir() const {
  float speed = ScrollRect->velocity.y;
  return speed > 0 ? 1 : speed < 0 ? -1 : moved_;
}

void WaterfallTableView::onValueChanged(glm::vec2 position) {
  float at = content().AnchoredPosition().y, way = at - std::exchange(seen_at_, at);
  moved_ = way > 0 ? 1 : way < 0 ? -1 : 0;
  if (Enabled()) OnScrollValueChanged(position);
}

void WaterfallTableView::SetTop(float value) {
  prepare();
  if (value == topSpace) return;
  maxContentSizeDelta_ += value - topSpace;
  topSpace = value;
  for (auto& flow : flows_) flow.MoveBegin(value);
  updateContentSize();
}

void WaterfallTableView::SetLoadMoreLength(float length) {
  prepare();
  if (length == loadMoreLength_) return;
  loadMoreLength_ = length;
  updateContentSize();
}

// It never shrinks between two reloads.
void WaterfallTableView::updateContentSize() {
  float longest = 0;
  for (auto& flow : flows_) longest = std::max(longest, flow.End() + bottomSpace);
  maxContentSizeDelta_ = std::max(maxContentSizeDelta_, longest + highDifferent);
  content().SetSize({kContentWidth, maxContentSizeDelta_ + loadMoreLength_});
}

}  // namespace citywalk
