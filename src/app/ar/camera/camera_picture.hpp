#pragma once
#include "host/drawing/raw_image.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// What the phone's camera sees. Here it is a street that passes by as the phone turns; a finger on it turns
// the phone.
class CameraPicture : public Component, public DragHandler {
 public:
  static constexpr float kFocus = 2348;  // units from the eye to the page, for a view 31.72 degrees high

  Color At(glm::vec2 place) const;  // of what is seen now; from the page's middle

  void OnDrag(const PointerEvent& event) override;
  void OnLateUpdate() override;

 private:
  std::vector<SharedPicture> pictures;
  std::vector<Ref<RawImage>> strips;  // side by side; two are wider than the page
  FIELDS(CameraPicture, Component, pictures, strips)
};

}  // namespace citywalk
