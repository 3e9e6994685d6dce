#include "host/layout/fitters.hpp"

#include "host/layout/arranger.hpp"

namespace citywalk {

HOST_COMPONENT(ContentFitter);
HOST_COMPONENT(AspectFitter);

void ContentFitter::SetFit(Fit horizontal, Fit vertical) {
  if (horizontalFit == horizontal && verticalFit == vertical) return;
  horizontalFit = horizontal;
  verticalFit = vertical;
  node().Touch();
}

float ContentFitter::OwnSize(int axis) const {
  Fit fit = axis == 0 ? horizontalFit : verticalFit;
  if (fit == Fit::Unconstrained) return -1;
  float size = std::min(Arranger::Preferred(node(), axis), axis == 0 ? widest : tallest);
  return fit == Fit::Filling && node().Parent() ? std::max(size, node().Parent()->Size()[axis]) : size;
}

void AspectFitter::SetRatio(float ratio) {
  if (aspectRatio == ratio) return;
  aspectRatio = ratio;
  node().Touch();
}

float AspectFitter::OwnSize(int axis) const {
  if (aspectRatio <= 0) return -1;
  if (aspectMode == Mode::WidthControlsHeight && axis == 1) return node().Width() / aspectRatio;
  if (aspectMode == Mode::HeightControlsWidth && axis == 0) return node().Height() * aspectRatio;
  return -1;
}

// Heights, and the parent's size, are final only now.
void AspectFitter::OnLayout() {
  if (aspectRatio <= 0) return;
  if (aspectMode == Mode::HeightControlsWidth && node().Width() != node().Height() * aspectRatio)
    node().Touch();
  if (aspectMode < Mode::FitInParent || !node().Parent()) return;
  glm::vec2 room = node().Parent()->Size();
  bool full_width = (room.x / aspectRatio <= room.y) == (aspectMode == Mode::FitInParent);
  node().SetAnchors({0, 0}, {1, 1});
  node().SetSize(full_width ? glm::vec2(room.x, room.x / aspectRatio)
                            : glm::vec2(room.y * aspectRatio, room.y));
}

}  // namespace citywalk
