#include "ui/text/fitter_by_text.hpp"

namespace citywalk {
HOST_COMPONENT(FitterByText);

void FitterByText::Fitter() {
  if (!fitterText) return;
  float side = Inver ? -1 : 1;
  glm::vec3 label = fitterText->node().LocalPosition(), place = node().LocalPosition();
  if (intervalWidth != 0) place.x = label.x + side * fitterText->PreferredWidth() + intervalWidth;
  if (intervalHeight != 0) place.y = label.y + side * fitterText->PreferredHeight() + intervalHeight;
  node().SetLocalPosition(place);
}

}  // namespace citywalk
