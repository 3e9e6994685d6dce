#include "ui/input/click_select_input_field.hpp"

namespace citywalk {

HOST_COMPONENT(ClickSelectInputField);

void ClickSelectInputField::OnStart() {
  inputField = Get<InputField>();
  if (inputField) inputField->onValueChanged.Add(this, &ClickSelectInputField::remember);
}

void ClickSelectInputField::remember() {
  selectionFocusPosition = inputField->CaretPosition();
  selectionAnchorPosition = inputField->SelectionAnchor();
}

// By then the field has put the caret where a tap wants it.
void ClickSelectInputField::OnFrameEnd() {
  bool clicked = std::exchange(clicked_, false), selected = std::exchange(selected_, false);
  if (!inputField) return;
  if (clicked)
    remember();
  else if (selected)
    inputField->Select(selectionAnchorPosition, selectionFocusPosition);
}

}  // namespace citywalk
