#include "spare/text_fitters.hpp"

namespace citywalk {
HOST_COMPONENT(LableTextFitter);
HOST_COMPONENT(TextFitterByImageWidth);
HOST_COMPONENT(TextBgFitter);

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
