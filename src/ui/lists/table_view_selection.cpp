#include <numeric>

#include "ui/lists/table_view.hpp"

namespace citywalk {

void TableView::OnClickTableViewItem(Node* cell) {
  if (auto* item = cell ? cell->Get<TableViewItem>() : nullptr) OnClickBack(cell, item->index);
}

void TableView::OnClickBack(Node* cell, int index) {
  if (selectionMode == SelectionMode::Multi && toggleMulti(index)) OnMultiSelectChange(selectedIndexs_);
  if (selectionMode == SelectionMode::Single && toggleSingle(index)) OnSingleSelectChange(selectedIndex_);
  SetOnClickBack(cell, index);
}

void TableView::SelectIndex(int dataIndex) {
  if (auto* cell = GetItem(dataIndex)) return OnClickBack(cell, dataIndex);
  if (selectionMode == SelectionMode::Multi && toggleMulti(dataIndex)) OnMultiSelectChange(selectedIndexs_);
  if (selectionMode == SelectionMode::Single && toggleSingle(dataIndex)) OnSingleSelectChange(selectedIndex_);
}

// Both tell whether something has changed.
bool TableView::toggleMulti(int index) {
  if (isSelected(index)) {
    if (!selectionInvertEnable) return false;
    std::erase(selectedIndexs_, index);
    tellSelected(index, false);
    return true;
  }
  selectedIndexs_.push_back(index);
  tellSelected(index, true);
  if (selectionMultiMax != -1 && static_cast<int>(selectedIndexs_.size()) > selectionMultiMax) {
    int oldest = selectedIndexs_.front();
    selectedIndexs_.erase(selectedIndexs_.begin());
    tellSelected(oldest, false);
  }
  return true;
}

bool TableView::toggleSingle(int index) {
  if (index == selectedIndex_ && !selectionInvertEnable) return false;
  int before = std::exchange(selectedIndex_, index == selectedIndex_ ? -1 : index);
  tellSelected(before, false);
  tellSelected(selectedIndex_, true);
  return true;
}

void TableView::tellSelected(int index, bool selected) {
  if (auto* cell = index < 0 ? nullptr : GetItem(index)) SetItemSelectCallBack(cell, index, selected);
}

bool TableView::isSelected(int index) const {
  if (selectionMode == SelectionMode::Single) return index == selectedIndex_;
  return std::ranges::find(selectedIndexs_, index) != selectedIndexs_.end();
}

void TableView::SelectAll() {
  selectedIndexs_.resize(dataCount);
  std::iota(selectedIndexs_.begin(), selectedIndexs_.end(), 0);
  for (auto& item : std::vector(listItem)) tellSelected(item->index, true);
  OnMultiSelectChange(selectedIndexs_);
}

void TableView::SelectNone() {
  for (int index : std::exchange(selectedIndexs_, {})) tellSelected(index, false);
  OnMultiSelectChange(selectedIndexs_);
}

void TableView::ResetSel() {
  selectedIndex_ = -1;
  selectedIndexs_.clear();
}

// All of it, or what lies behind the new end.
void TableView::forgetSelection(int count, bool all) {
  if (selectionMode == SelectionMode::Disable) return ResetSel();
  auto gone = std::erase_if(selectedIndexs_, [&](int index) { return all || index >= count; });
  if (gone && selectionMode == SelectionMode::Multi) OnMultiSelectChange(selectedIndexs_);
  if (selectedIndex_ == -1 || (!all && selectedIndex_ < count)) return;
  selectedIndex_ = -1;
  if (selectionMode == SelectionMode::Single) OnSingleSelectChange(-1);
}

}  // namespace citywalk
