#include "app/ar/camera/camera_picture.hpp"

#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(CameraPicture);

namespace {
constexpr float kUnitsPerDegree = CameraPicture::kFocus * 0.0174533f;
}

void CameraPicture::OnDrag(const PointerEvent& event) {
  host().Device.Attitude.Turn(-event.Step / kUnitsPerDegree);
}

void CameraPicture::OnLateUpdate() {
  glm::vec2 looks = host().Device.Attitude.Direction() * kUnitsPerDegree;
  float width = strips.front()->node().Width(), height = strips.front()->node().Height();
  float room = std::max(height - node().Height(), 0.0f) / 2;
  int first = static_cast<int>(std::floor((looks.x - node().Width() / 2) / width));
  for (int i = 0; i < std::ssize(strips); ++i) {
    int strip = first + i, count = static_cast<int>(pictures.size());
    strips[i]->picture = pictures[((strip % count) + count) % count];
    strips[i]->node().SetAnchoredPosition(
        {(static_cast<float>(strip) + 0.5f) * width - looks.x, std::clamp(-looks.y, -room, room)});
  }
}

Color CameraPicture::At(glm::vec2 place) const {
  for (auto& strip : strips) {
    glm::vec2 share = (place - strip->node().AnchoredPosition()) / strip->node().Size() + 0.5f;
    if (strip->picture && share.x >= 0 && share.x <= 1) return strip->picture->Sample(share);
  }
  return {};
}

}  // namespace citywalk
