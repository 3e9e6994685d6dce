#include "ui/lists/row_pool.hpp"

namespace citywalk {

void RowPool::Reset(int maxValue) {
  for (int i = 0; i < Count(); ++i) {
    if (!mItemList[i]) continue;
    mItemList[i]->SetActive(i < maxValue);
    if (i >= maxValue) RowFilling::Begin(*mItemList[i]);
  }
}

void RowPool::ResetDestroy() {
  auto rows = std::exchange(mItemList, {});
  for (auto row = rows.rbegin(); row != rows.rend(); ++row)
    if (*row) (*row)->DestroyNow();
}

void RowPool::DestroyItemList() {
  for (auto& row : std::exchange(mItemList, {}))
    if (row) row->Destroy();
}

Node* RowPool::addCopy() {
  Node* row = original();
  if (!row || !row->Parent()) throw std::runtime_error("the list " + node().Name() + " has no template row");
  return &row->Parent()->Add(Copy(*row));
}

Node* RowPool::use(int index, bool isActive) {
  Node* row = GetGoItem(index);
  if (!row) mItemList.push_back(row = addCopy());
  row->SetActive(isActive);
  return row;
}

}  // namespace citywalk
