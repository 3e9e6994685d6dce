#include "ui/lists/auto_adjust_grid_layout.hpp"

#include "host/layout/arranger.hpp"
#include "host/tasks/waits.hpp"
#include "host/text/label.hpp"

namespace citywalk {
HOST_COMPONENT(AutoAdjustGridLayout);

void AutoAdjustGridLayout::ReseLayout(int atag) {
  if (!selfRect) selfRect = node();
  if (!itemList) itemList = Get<ItemList>();
  float x = left, height = 0;
  int line = 0;
  for (int i = 0; i < itemList->Count(); ++i) {
    Node& row = (*itemList)[i];
    if (!row.ActiveSelf()) continue;
    LayOutNow(row);
    auto labels = atag == 1 ? row.GetBelow<Label>() : std::vector<Label*>();
    float width = (labels.empty() ? row.Width() : labels[0]->PreferredWidth()) + widthDelta;
    height = row.Height();
    if (x + width > selfRect->Width()) {
      ++line;
      x = left;
    }
    glm::vec2 size = row.Size();
    row.SetAnchors({0, 1}, {0, 1});
    row.SetPivot({0.5f, 1});
    row.SetSize(size);
    row.SetAnchoredPosition({x + width / 2, -(height + spacing.y) * static_cast<float>(line) - top});
    x += width + spacing.x;
  }
  selfRect->SetHeight(top + bottom + (height + spacing.y) * static_cast<float>(line + 1) - spacing.y);
}

Task<> AutoAdjustGridLayout::DelayToResetLayout(Callback<> callback) {
  co_await EndOfFrame();
  ReseLayout(tag);
  callback();
}

}  // namespace citywalk
