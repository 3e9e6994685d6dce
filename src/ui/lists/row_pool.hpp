#pragma once
#include <stdexcept>

#include "host/base/event.hpp"
#include "host/stage/node_copy.hpp"
#include "ui/lists/row_filling.hpp"

namespace citywalk {

// Rows copied from a template into its parent and used again and again, in the order in which they were made.
// Those not needed are only switched off.
class RowPool : public Component {
 public:
  // Ask
  int Count() const { return static_cast<int>(mItemList.size()); }
  Node& operator[](int index) const { return *mItemList.at(index); }
  Node* GetGoItem(int index) const {
    return index < 0 || index >= Count() ? nullptr : mItemList[index].Get();
  }
  const std::vector<Ref<Node>>& GetItemList() const { return mItemList; }

  // Switch off: all, or those from a position on; others are switched on
  void Reset() { Reset(0); }
  void Reset(int maxValue);
  void ResetDestroy();     // now
  void DestroyItemList();  // at the end of the frame

  // Runs after the pool's last row has been drawn
  Callback<> OnFinishCallBack;

  void OnDestroy() override { DestroyItemList(); }

 protected:
  virtual Node* original() const = 0;
  Node* addCopy();
  Node* use(int index, bool isActive);
  void finish(int index) {
    if (Count() == index + 1) OnFinishCallBack();
  }

  std::vector<Ref<Node>> mItemList;
};

}  // namespace citywalk
