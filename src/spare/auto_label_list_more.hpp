#pragma once
#include "framework/screens/base_component.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/label_item.hpp"

namespace citywalk {

// A cloud of labels, from texts.
class AutoLabelListMore : public BaseComponent {
 public:
  void SetTxt(const std::vector<std::string>& texts);
  Callback<Node*, const std::string&> NotifierNodeObjects;  // each label, before it is placed

  float Horizontal = 0, Vertical = 0;  // before each label; from line to line
  float Width = 0;
  Ref<ItemList> labelItemList;  // of LabelItems
  FIELDS(AutoLabelListMore, BaseComponent, Horizontal, Vertical, Width, labelItemList)

 private:
  void draw(const std::string& text, Node& label);
  float posXDelta_ = 0, posX1_ = 0, posY1_ = 0;
};

// Base of what tells its own height.
class LayoutBaseItem : public BaseComponent {
 public:
  float ItemHeight = 0;
  virtual void OnHeight() {}
};

}  // namespace citywalk
