#pragma once
#include "framework/screens/base_component.hpp"
#include "host/controls/slider.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A bar that shows how far any download is.
class FixPatchLoadingGui : public BaseComponent {
 public:
  void Loaded() override;

 private:
  void LoadProgress(const Args& args);
  void Open() { slider->node().SetActive(true); }
  void End() { slider->node().SetActive(false); }

  Ref<Slider> slider;
  Ref<Label> update;
  FIELDS(FixPatchLoadingGui, BaseComponent, slider, update)
};

}  // namespace citywalk
