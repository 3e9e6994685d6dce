#include "ui/lists/label_item.hpp"

namespace citywalk {
HOST_COMPONENT(LabelItem);
HOST_COMPONENT(PackageLabelItem);

float LabelItem::SetNum(const std::string& label) {
  _numText->SetText(label);
  float width = _numText->PreferredWidth() + static_cast<float>(_intervalWidth);
  _bgRect->SetWidth(width);
  return width;
}

void PackageLabelItem::SetTextContent(const std::string& text) {
  BgText->SetText(text);
  RealText->SetText(text);
  if (FitRect) FitRect->SetWidth(RealText->PreferredWidth() + static_cast<float>(_intervalWidth));
}

}  // namespace citywalk
