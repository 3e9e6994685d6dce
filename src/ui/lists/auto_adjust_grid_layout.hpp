#pragma once
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Sets the rows of a list side by side and goes on to the next line where the width ends.
class AutoAdjustGridLayout : public Component {
 public:
  void ReseLayout(int atag);  // now; 1: as wide as their texts
  // At the end of the frame, with `tag`
  Task<> DelayToResetLayout(Callback<> callback = {});

  Ref<ItemList> itemList;
  Ref<Node> selfRect;  // as wide as a line; it gets the lines' height
  float top = 0, bottom = 0, left = 0, right = 0, widthDelta = 0;
  glm::vec2 spacing{0};
  int tag = 0;
  FIELDS(AutoAdjustGridLayout, Component, itemList, selfRect, top, bottom, left, right, widthDelta, spacing,
         tag)
};

}  // namespace citywalk
