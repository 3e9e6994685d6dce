#include "ui/lists/auto_label_list_more.hpp"

namespace citywalk {
HOST_COMPONENT(AutoLabelListMore);
HOST_COMPONENT(LayoutBaseItem);

void AutoLabelListMore::SetTxt(const std::vector<std::string>& texts) {
  posXDelta = posX1 = labelItemList->ItemTemplate->Width();
  posY1 = 0;
  labelItemList->Fill(texts, [this](const std::string& text, citywalk::Node& label) { draw(text, label); });
}

void AutoLabelListMore::draw(const std::string& text, citywalk::Node& label) {
  NotifierNodeObjects(&label, text);
  float width = label.Get<LabelItem>()->SetNum(text);
  if (width >= Width) return;
  if (width + posX1 + Horizontal >= Width + posXDelta) {
    posX1 = posXDelta;
    posY1 -= Vertical;
  }
  label.SetAnchoredPosition({posX1 + Horizontal, posY1});
  posX1 += width + Horizontal;
  node().SetHeight(label.Height() - posY1);
}

}  // namespace citywalk
