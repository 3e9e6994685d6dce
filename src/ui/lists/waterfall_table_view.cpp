#include "ui/lists/waterfall_table_view.hpp"

#include "host/layout/arranger.hpp"
#include "host/layout/layout_groups.hpp"
#include "host/tasks/waits.hpp"
#include "ui/lists/list_edge.hpp"
#include "ui/lists/row_filling.hpp"

namespace citywalk {
HOST_COMPONENT(WaterfallTableView);

namespace {
constexpr float kContentWidth = 750;
constexpr glm::vec2 kTop = ListEdge(true);
}  // namespace

void WaterfallTableView::prepare() {
  if (!flows.empty()) return;
  if (!ScrollRect) ScrollRect = Get<ScrollArea>();
  ScrollRect->onValueChanged.Add(this, &WaterfallTableView::onValueChanged);
  buildFlows();
}

void WaterfallTableView::buildFlows() {
  using Edge = citywalk::Node::Edge;
  ScrollRect->horizontal = false;
  ScrollRect->vertical = true;
  content().SetPivot(kTop);
  content().PinToEdge(Edge::Top, 0, 0);
  glm::vec2 cell = cellTemplate->Size();
  citywalk::Node& main = content().Add("MainFlow");
  main.SetPivot(kTop);
  main.PinToEdge(Edge::Top, 0, 0);
  main.SetSize({(cell.x + centerSpacing) * static_cast<float>(flowCount) - centerSpacing, 0});
  main.SetAnchoredPosition({0, 0});
  main.Add<HorizontalLayout>().SetSpacing(centerSpacing);
  MainContent = main;
  flows.resize(flowCount);
  for (int i = 0; i < flowCount; ++i) {
    citywalk::Node& column = main.Add(fmt::format("Flow_{}", i));
    column.SetPivot(kTop);
    column.PinToEdge(Edge::Top, 0, 0);
    column.SetSize(cell);
    flows[i].Column = column;
  }
}

void WaterfallTableView::Load(int count, bool reLoad, bool resetWrap) {
  prepare();
  reLoad |= count < DataCount;  // cells of records that are gone can't stay
  DataCount = count;
  for (int i = 0; i < flowCount; ++i)
    flows[i].DataCount = count / flowCount + (count % flowCount > i ? 1 : 0);
  growPools();
  if (resetWrap) {
    ScrollRect->StopMovement();
    content().SetAnchoredPosition({0, 0});
  }
  if (reLoad) {
    for (auto& flow : flows) {
      for (auto& cell : flow.Pool) {
        RowFilling::Begin(cell->node());
        cell->node().SetActive(false);
      }
      flow.Shown = flow.Front = flow.Rear = 0;
    }
    maxContentSizeDelta = 0;
    updateContentSize();
  } else {
    recycle(0);
    resetAllCellPos();
  }
  placing_.End();
  placeCells(placing_);
}

void WaterfallTableView::growPools() {
  viewPortSize = node().Size();
  float height = cellTemplate->Height();
  if (height < 0.1f) height = minCellSize;
  minCellSize = std::max(height, 1.0f);
  int cells = static_cast<int>(viewPortSize.y / minCellSize) + 2;
  for (auto& flow : flows)
    while (static_cast<int>(flow.Pool.size()) < cells)
      flow.Pool.push_back(AddCell(*cellTemplate, *flow.Column, static_cast<int>(flow.Pool.size())));
}

bool WaterfallTableView::complete() const {
  return std::ranges::all_of(flows, [](auto& flow) { return flow.Complete(); });
}

Task<> WaterfallTableView::placeCells(Scope& placing) {
  while (!complete()) {
    co_await NextFrame();
    auto next = std::ranges::min_element(flows, {},
                                         [](auto& flow) { return flow.Complete() ? INT_MAX : flow.Shown; });
    place(*next, static_cast<int>(next - flows.begin()));
    updateContentSize();
  }
}

// While a column still has cells to place, none of them changes its record, so the last one is the lowest.
void WaterfallTableView::place(Flow& flow, int column) {
  glm::vec2 at{0, -top};
  if (flow.Shown > 0) {
    Cell& last = *flow.Pool[flow.Shown - 1];
    at.y = last.node().AnchoredPosition().y - stepOf(last);
  }
  Cell& cell = *flow.Pool[flow.Shown];
  HangFrom(cell.node(), kTop);
  cell.node().SetAnchoredPosition(at);
  cell.Column = column;
  cell.node().SetActive(true);
  fill(cell, flow.Shown);
  cell.OnChangeCellSize = {this, &WaterfallTableView::resetAllCellPos};
  flow.Rear = flow.Shown++;
  if (flow.Shown < flow.DataCount && flow.Complete() && !fills(flow))
    flow.Pool.push_back(AddCell(*cellTemplate, *flow.Column, flow.Shown));
}

// Whether its first cell can be scrolled out of view; cells may turn out smaller than their template.
bool WaterfallTableView::fills(const Flow& flow) const {
  Cell &first = *flow.Pool[0], &last = *flow.Pool[flow.Shown - 1];
  float length = first.node().AnchoredPosition().y - last.node().AnchoredPosition().y + stepOf(last);
  return length > viewPortSize.y + first.node().Height() + minCellSize;
}

void WaterfallTableView::fill(Cell& cell, int row) {
  cell.DataIndex = row;
  RowFilling::Begin(cell.node());
  SetCellCallback(&cell, cell.Column + row * flowCount);
  LayOutNow(cell.node());
}

// The wheel, the scroll bar and code move the content without any velocity.
int WaterfallTableView::MoveDir() const {
  float speed = ScrollRect->velocity.y;
  return speed > 0 ? 1 : speed < 0 ? -1 : moved_;
}

void WaterfallTableView::onValueChanged(glm::vec2 position) {
  float at = content().AnchoredPosition().y, way = at - std::exchange(seen_at_, at);
  moved_ = way > 0 ? 1 : way < 0 ? -1 : 0;
  if (!Enabled() || flows.empty() || flows[0].DataCount == 0) return;
  recycle(1);
  updateContentSize();
  OnScrollValueChanged(position);
}

void WaterfallTableView::OnLateUpdate() {
  if (!behind_) return;
  recycle(1);
  updateContentSize();
}

void WaterfallTableView::recycle(int threshold) {
  behind_ = false;
  int direction = MoveDir();
  for (auto& flow : flows) {
    if (flow.Shown == 0 || !flow.Complete()) continue;
    if (direction >= threshold)
      behind_ |= recycleForward(flow);
    else if (direction == -1)
      behind_ |= recycleBack(flow);
  }
}

bool WaterfallTableView::recycleForward(Flow& flow) {
  Cell &front = *flow.Pool[flow.Front], &rear = *flow.Pool[flow.Rear];
  float y = front.node().AnchoredPosition().y + content().AnchoredPosition().y;
  float hidden =
      overTopDelt + front.node().Height() + loadMoreLength + highDifferent * static_cast<float>(front.Column);
  if (y <= hidden || front.DataIndex + flow.Shown >= flow.DataCount) return false;
  float below = rear.node().AnchoredPosition().y - stepOf(rear);
  fill(front, front.DataIndex + flow.Shown);
  front.node().SetAnchoredPosition({0, below});
  flow.Rear = front.Id;
  flow.Front = (front.Id + 1) % flow.Shown;
  return true;
}

bool WaterfallTableView::recycleBack(Flow& flow) {
  Cell &front = *flow.Pool[flow.Front], &rear = *flow.Pool[flow.Rear];
  float y = rear.node().AnchoredPosition().y + content().AnchoredPosition().y;
  if (overTopDelt * 0.5f - viewPortSize.y <= y || rear.DataIndex < flow.Shown) return false;
  fill(rear, rear.DataIndex - flow.Shown);
  rear.node().SetAnchoredPosition({0, front.node().AnchoredPosition().y + stepOf(rear)});
  flow.Front = rear.Id;
  flow.Rear = (rear.Id + flow.Shown - 1) % flow.Shown;
  return true;
}

void WaterfallTableView::resetAllCellPos() {
  for (auto& flow : flows) {
    if (flow.Shown == 0) continue;
    Cell& front = *flow.Pool[flow.Front];
    float y = flow.Front == 0 && front.DataIndex < 2 ? -top : front.node().AnchoredPosition().y;
    for (int i = 0; i < flow.Shown; ++i) {
      Cell& cell = *flow.Pool[(flow.Front + i) % flow.Shown];
      cell.node().SetAnchoredPosition({0, y});
      y -= stepOf(cell);
    }
  }
  updateContentSize();
}

void WaterfallTableView::SetLoadMoreLength(float length) {
  prepare();
  if (length == loadMoreLength) return;
  loadMoreLength = length;
  updateContentSize();
}

// It never shrinks between two reloads.
void WaterfallTableView::updateContentSize() {
  if (flows.empty()) return;
  float longest = 0;
  for (auto& flow : flows) {
    float length = top + bottom;
    if (flow.Shown > 0) {
      Cell& rear = *flow.Pool[flow.Rear];
      length = bottom + rear.GetSize().y - rear.node().AnchoredPosition().y;
    }
    longest = std::max(longest, length);
  }
  maxContentSizeDelta = std::max(maxContentSizeDelta, longest + highDifferent);
  content().SetSize({kContentWidth, maxContentSizeDelta + loadMoreLength});
}

}  // namespace citywalk
