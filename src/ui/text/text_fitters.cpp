#include "ui/text/text_fitters.hpp"

namespace citywalk {
HOST_COMPONENT(FitterByText);
HOST_COMPONENT(LableTextFitter);
HOST_COMPONENT(TextFitterByImageWidth);
HOST_COMPONENT(TextBgFitter);

void FitterByText::Fitter() {
  if (!fitterText) return;
  float side = Inver ? -1 : 1;
  glm::vec3 label = fitterText->node().LocalPosition(), place = node().LocalPosition();
  if (intervalWidth != 0) place.x = label.x + side * fitterText->PreferredWidth() + intervalWidth;
  if (intervalHeight != 0) place.y = label.y + side * fitterText->PreferredHeight() + intervalHeight;
  node().SetLocalPosition(place);
}

void LableTextFitter::OnCreate() {
  if (LableText) SetTextContent(LableText->Text());
}

void LableTextFitter::SetTextContent(const std::string& text) {
  if (!LableText) return;
  LableText->SetText(text);
  if (FitRect)
    FitRect->SetSizeDelta(
        {LableText->PreferredWidth() + LeftInterval + RightInterval, FitRect->SizeDelta().y});
}

void TextFitterByImageWidth::FitterText() {
  if (!fitterText) return;
  float width = fitterText->PreferredWidth() + 2 * intervalWidth;
  if (node().Width() != width) node().SetWidth(width);
}

void TextBgFitter::OnUpdate() {
  float width = TextRect->Width();
  if (std::exchange(lastContentLenght_, width) != width) BgRect->SetWidth(width + 2 * Delt);
}

}  // namespace citywalk
