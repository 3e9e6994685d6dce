#include "host/base/log.hpp"
#include "host/stage/tween.hpp"
#include "ui/lists/list_edge.hpp"
#include "ui/lists/table_view.hpp"
#include "ui/scrolling/scroll_rect_drag_break.hpp"

namespace citywalk {

bool TableView::CheckArgeIsNull() {
  if (!scrollRect) scrollRect = Get<ScrollArea>();
  if (!content && scrollRect) content = scrollRect->content;
  const char* missing = !content        ? "content"
                        : !scrollRect   ? "scrollRect"
                        : !itemTemplate ? "itemTemplate"
                                        : nullptr;
  if (missing) {
    LogError("{} null", missing);
    return true;
  }
  maxPerLine = std::max(maxPerLine, 1);
  scrollRectInitMovementType_ = scrollRect->movementType;
  glm::vec2 cell = itemTemplate->Size() * glm::vec2(itemTemplate->LocalScale());
  cellWidth = cell.x;
  cellHeight = cell.y;
  offx = -(content->Width() - cellWidth) / 2;
  offy = (content->Height() - cellHeight) / 2;
  return false;
}

float TableView::viewLength() const { return scrollRect->View().Size()[axis()]; }

// One line more than the view holds, since the first and the last may be seen in part.
void TableView::GetAutoViewCount() {
  constexpr float kRounding = 0.001f;
  viewCount = static_cast<int>(std::ceil(viewLength() / step() - kRounding)) + 1;
}

void TableView::SetDataCount(int count) {
  if (count == dataCount) return;
  dataCount = count;
  HangFrom(*content, ListEdge(vertical()));
}

void TableView::updateContent(bool resetWrap) {
  SetUpdateContentSize(resetWrap);
  InitFinish();
  OnDragIfFits();
}

void TableView::SetUpdateContentSize(bool resetWrap) {
  int lines = (dataCount + maxPerLine - 1) / maxPerLine;
  float space = vertical() ? cellHeightSpace : cellWidthSpace;
  glm::vec2 size = content->Size(), position = content->AnchoredPosition();
  size[axis()] = std::max(step() * static_cast<float>(lines) - space, 0.0f);
  content->SetSize(size);
  if (!resetWrap) return;
  position[axis()] = 0;
  content->SetAnchoredPosition(position);
}

int TableView::GetCurScrollPerLineIndex() const {
  return static_cast<int>(std::abs(content->AnchoredPosition()[axis()]) / step());
}

glm::vec2 TableView::GetLocalPositionByIndex(int index) const {
  auto line = static_cast<float>(index / maxPerLine), slot = static_cast<float>(index % maxPerLine);
  float width = cellWidth + cellWidthSpace, height = cellHeight + cellHeightSpace;
  if (vertical()) return {StartWidthSpace + offx + width * slot, -height * line - StartHeightSpace};
  return {StartWidthSpace + width * line, offy - height * slot - StartHeightSpace};
}

void TableView::OnValueChanged(glm::vec2 position) {
  ScorllMove(position.x, position.y);
  UpdateBeyond();
  if (position[axis()] < 0 || position[axis()] > 1) return;
  int line = GetCurScrollPerLineIndex(), lines = viewCount;
  GetAutoViewCount();
  if (line == curScrollPerLineIndex && lines == viewCount) return;
  SetUpdateRectItem(line);
  if (lines == viewCount) return;  // else the view has got another size
  UpdateBeyondBoundaryValue();
  OnDragIfFits();
}

void TableView::OnDragIfFits() {
  if (!CancleDragIfFits) return;
  float more = content->Size()[axis()] - viewLength();
  bool scrollable = (vertical() ? StartHeightSpace + more : more - StartWidthSpace) > 0;
  scrollRect->movementType = scrollable ? scrollRectInitMovementType_ : MovementType::Clamped;
}

void TableView::UpdateBeyondBoundaryValue() {
  if (!scrollRect) return;
  float quarter = step() / 4;
  beyondTopValue_ = vertical() ? StartHeightSpace + quarter : -quarter - StartWidthSpace;
  beyondBottomValue_ =
      vertical() ? StartHeightSpace - quarter - viewLength() : viewLength() + quarter - StartWidthSpace;
}

void TableView::UpdateBeyond() {
  if (!onBeyondChange) return;
  float at = content->AnchoredPosition()[axis()], length = content->Size()[axis()];
  bool top = vertical() ? at >= beyondTopValue_ : at <= beyondTopValue_;
  bool bottom = vertical() ? at - length <= beyondBottomValue_ : at + length >= beyondBottomValue_;
  if (top == beyondTop_ && bottom == beyondBottom_) return;
  beyondTop_ = top;
  beyondBottom_ = bottom;
  onBeyondChange(top, bottom);
}

void TableView::MoveContentByIndex(int index, bool iselastic, bool tween, float moveTime) {
  float way =
      step() * static_cast<float>(index / maxPerLine) - (vertical() ? StartHeightSpace : StartWidthSpace);
  if (iselastic)
    way = std::min(way, std::max(content->Size()[axis()] - viewLength(), 0.0f));
  else
    scrollRect->movementType = MovementType::Elastic;
  glm::vec2 target = content->AnchoredPosition();
  target[axis()] = vertical() ? way : -way;
  if (tween) {
    AnchorTo(*content, target, moveTime);
  } else {
    content->SetAnchoredPosition(target);
    SetUpdateRectItem(GetCurScrollPerLineIndex());
  }
}

void TableView::SetOnDragBreakBound(Callback<bool> listener, float breakBoundSpace) {
  Node& area = scrollRect->node();
  if (!listener) {
    if (auto* pull = area.Get<ScrollRectDragBreak>()) area.Remove(*pull);
    return;
  }
  auto& pull = area.GetOrAdd<ScrollRectDragBreak>();
  pull.horizontal = !vertical();
  pull.onDragBreakBound = std::move(listener);
  pull.breakBoundSpace = breakBoundSpace;
}

}  // namespace citywalk
