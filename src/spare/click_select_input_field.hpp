#pragma once
#include "host/controls/input_field.hpp"
#include "host/input/event_trigger.hpp"

namespace citywalk {

// On an input field: whoever selects it finds the caret where the last tap or edit has left it.
class ClickSelectInputField : public EventTrigger {
 public:
  FIELDS(ClickSelectInputField, EventTrigger)

  void OnStart() override;
  void OnPointerClick(const PointerEvent&) override { clicked_ = true; }
  void OnSelect() override { selected_ = true; }
  void OnFrameEnd() override;

 private:
  void remember();

  Ref<InputField> inputField_;
  int selectionFocusPosition_ = 0, selectionAnchorPosition_ = 0;
  bool clicked_ = false, selected_ = false;  // in this frame
};

}  // namespace citywalk
