#include "ui/text/card_fitter.hpp"

namespace citywalk {
HOST_COMPONENT(CardFitter);

void CardFitter::OnLateUpdate() {
  if (!content || !node().Parent()) return;
  glm::vec2 min = node().OffsetMin(), max = node().OffsetMax();
  float room = node().Parent()->Height() + max.y - lowest_;
  float spare = content->ActiveInTree() ? room - content->Height() - rest : 0;
  float bottom = lowest_ + std::max(0.0f, spare);
  if (min.y != bottom) node().SetOffsets({min.x, bottom}, max);
}

}  // namespace citywalk
