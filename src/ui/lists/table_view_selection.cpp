#include <numeric>

#include "ui/lists/table_view.hpp"

namespace citywalk {

void TableView::OnClickTableViewItem(citywalk::Node* cell) {
  if (auto* item = cell ? cell->Get<TableViewItem>() : nullptr) OnClickBack(cell, item->index);
}

void TableView::OnClickBack(citywalk::Node* cell, int index) {
  if (selectionMode == SelectionMode::Multi && toggleMulti(index)) OnMultiSelectChange(selectedIndexs);
  if (selectionMode == SelectionMode::Single && toggleSingle(index)) OnSingleSelectChange(selectedIndex);
  SetOnClickBack(cell, index);
}

void TableView::SelectIndex(int dataIndex) {
  if (auto* cell = GetItem(dataIndex)) return OnClickBack(cell, dataIndex);
  if (selectionMode == SelectionMode::Multi && toggleMulti(dataIndex)) OnMultiSelectChange(selectedIndexs);
  if (selectionMode == SelectionMode::Single && toggleSingle(dataIndex)) OnSingleSelectChange(selectedIndex);
}

// Both tell whether something has changed.
bool TableView::toggleMulti(int index) {
  if (isSelected(index)) {
    if (!selectionInvertEnable) return false;
    std::erase(selectedIndexs, index);
    tellSelected(index, false);
    return true;
  }
  selectedIndexs.push_back(index);
  tellSelected(index, true);
  if (selectionMultiMax != -1 && static_cast<int>(selectedIndexs.size()) > selectionMultiMax) {
    int oldest = selectedIndexs.front();
    selectedIndexs.erase(selectedIndexs.begin());
    tellSelected(oldest, false);
  }
  return true;
}

bool TableView::toggleSingle(int index) {
  if (index == selectedIndex && !selectionInvertEnable) return false;
  int before = std::exchange(selectedIndex, index == selectedIndex ? -1 : index);
  tellSelected(before, false);
  tellSelected(selectedIndex, true);
  return true;
}

void TableView::tellSelected(int index, bool selected) {
  if (auto* cell = index < 0 ? nullptr : GetItem(index)) SetItemSelectCallBack(cell, index, selected);
}

bool TableView::isSelected(int index) const {
  if (selectionMode == SelectionMode::Single) return index == selectedIndex;
  return std::ranges::find(selectedIndexs, index) != selectedIndexs.end();
}

void TableView::SelectAll() {
  selectedIndexs.resize(dataCount);
  std::iota(selectedIndexs.begin(), selectedIndexs.end(), 0);
  for (auto& item : std::vector(listItem)) tellSelected(item->index, true);
  OnMultiSelectChange(selectedIndexs);
}

void TableView::SelectNone() {
  for (int index : std::exchange(selectedIndexs, {})) tellSelected(index, false);
  OnMultiSelectChange(selectedIndexs);
}

void TableView::ResetSel() {
  selectedIndex = -1;
  selectedIndexs.clear();
}

// All of it, or what lies behind the new end.
void TableView::forgetSelection(int count, bool all) {
  if (selectionMode == SelectionMode::Disable) return ResetSel();
  auto gone = std::erase_if(selectedIndexs, [&](int index) { return all || index >= count; });
  if (gone && selectionMode == SelectionMode::Multi) OnMultiSelectChange(selectedIndexs);
  if (selectedIndex == -1 || (!all && selectedIndex < count)) return;
  selectedIndex = -1;
  if (selectionMode == SelectionMode::Single) OnSingleSelectChange(-1);
}

}  // namespace citywalk
