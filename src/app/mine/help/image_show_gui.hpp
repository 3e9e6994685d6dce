#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/button.hpp"
#include "host/drawing/image.hpp"
#include "host/input/input.hpp"

namespace citywalk {

// One picture over the whole screen, larger between two fingers and dragged by one.
class ImageShowGui : public BaseGui, public DragHandler {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;
  void OnDrag(const PointerEvent& event) override;

 private:
  static constexpr float MinScale = 1, MaxScale = 4;
  void pinch(const PinchEvent& event);
  void moveTo(glm::vec2 position);
  glm::vec2 middle() const;

  Ref<Button> bg;
  Ref<Image> image;
  FIELDS(ImageShowGui, BaseGui, bg, image)
  float curScale = 1;
  double pinched_ = 0;  // when it was last stretched
};

}  // namespace citywalk
