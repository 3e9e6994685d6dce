#include "host/controls/input_field.hpp"

#include "host/base/utf16.hpp"
#include "host/host.hpp"
#include "host/input/clipboard.hpp"
#include "host/input/input.hpp"
#include "host/stage/transform.hpp"

namespace citywalk {

HOST_COMPONENT(InputField);

// All changes come through here. The fields may have been set by a layout or a copy since the last one.
template <class Step>
void InputField::edit(Step step, bool tell) {
  edit_.Kind = kind;
  edit_.Limit = characterLimit;
  edit_.MultiLine = multiLine;
  if (edit_.Text() != text) edit_.SetText(text);
  step(edit_);
  bool changed = edit_.Text() != text;
  text = edit_.Text();
  show();
  if (changed && tell) onValueChanged(std::string(text));
}

void InputField::set(std::string_view value, bool tell) {
  edit([&](TextEdit& edit) { edit.SetText(value); }, tell);
}

void InputField::SetPlaceholder(std::string value) {
  placeholder = std::move(value);
  show();
}

void InputField::SetInteractable(bool value) {
  interactable = value;
  if (!value) EndEdit(EditEnd::FocusLost);
}

void InputField::show() {
  if (!view) return;
  int from = std::min(edit_.Anchor(), edit_.Focus()), to = std::max(edit_.Anchor(), edit_.Focus());
  InputText::State state{.Text = text, .Focused = focused_, .MultiLine = multiLine, .Caret = edit_.Focus()};
  if (kind == InputKind::Password) {
    state.Text.clear();
    for (int i = Utf16Length(text); i > 0; --i) state.Text += "●";
  }
  if (!composed_.empty()) {  // stands in place of the selection
    auto begin = Utf16Offset(state.Text, from), end = Utf16Offset(state.Text, to);
    state.Text.replace(begin, end - begin, composed_);
    state.ComposedFrom = from;
    state.ComposedTo = from + Utf16Length(composed_);
    state.Caret = std::min(from + composed_caret_, state.ComposedTo);
  } else if (focused_) {
    state.SelectedFrom = from;
    state.SelectedTo = to;
  }
  state.Hint = state.Text.empty();
  if (state.Hint) state.Text = placeholder;
  view->Show(std::move(state));
}

// Life

void InputField::OnCreate() {
  if (!view)
    if (auto found = node().GetBelow<InputText>(); !found.empty()) view = found.front();
  if (!view) {
    Node& child = node().Add("Text");
    child.SetAnchors({0, 0}, {1, 1});
    child.SetOffsets({24, multiLine ? 16 : 0}, {-24, multiLine ? -16 : 0});
    view = child.Add<InputText>();
    view->SetAlignment(multiLine ? Alignment::UpperLeft : Alignment::MiddleLeft);
    view->color = {36, 48, 45};
  }
  edit([](TextEdit&) {}, false);
}

void InputField::OnLateUpdate() {
  if (focused_ && view) host().Input.ShowKeyboard(Transform::ToCanvas(view->node()).Around(view->CaretBox()));
}

void InputField::OnDisable() { EndEdit(EditEnd::FocusLost); }

// Keyboard

void InputField::Focus() {
  if (interactable) host().Input.Select(&node());
}

void InputField::OnSelect() {
  focused_ = interactable;
  ended_by_ = EditEnd::None;
  SetCaretPosition(Utf16Length(text));
}

void InputField::EndEdit(EditEnd how) {
  if (!focused_) return;
  focused_ = false;
  ended_by_ = how;
  composed_.clear();
  show();
  Input& input = host().Input;
  input.HideKeyboard();
  if (input.Selected() == &node()) input.Select(nullptr);
  onEndEdit(std::string(text));
}

void InputField::OnText(std::string_view typed) {
  if (!focused_) return;
  composed_.clear();
  bool done = !multiLine && typed.ends_with('\n');
  if (done) typed.remove_suffix(1);
  edit([&](TextEdit& edit) { edit.Type(typed); });
  if (done) EndEdit(EditEnd::Done);
}

void InputField::OnCompose(std::string_view typed, int caret) {
  if (!focused_) return;
  composed_ = typed;
  composed_caret_ = caret;
  show();
}

bool InputField::OnKey(const KeyEvent& event) {
  if (!focused_) return false;
  if (!composed_.empty()) return true;  // the input method has it
  bool extend = event.Shift;
  auto each = [&](auto step) {
    edit(step);
    return true;
  };
  switch (event.Key) {
    case Key::Enter:
      if (multiLine && !event.Control) return each([](TextEdit& edit) { edit.Type("\n"); });
      EndEdit(EditEnd::Done);
      return true;
    case Key::Escape:
    case Key::Back:
      EndEdit(EditEnd::Cancelled);
      return !text.empty();  // else it leads out of the page as well
    case Key::Backspace:
      return each([](TextEdit& edit) { edit.Erase(-1); });
    case Key::Delete:
      return each([](TextEdit& edit) { edit.Erase(1); });
    case Key::Left:
      return each([&](TextEdit& edit) { edit.Step(-1, extend); });
    case Key::Right:
      return each([&](TextEdit& edit) { edit.Step(1, extend); });
    case Key::Home:
      return each([&](TextEdit& edit) { edit.MoveTo(0, extend); });
    case Key::End:
      return each([&](TextEdit& edit) { edit.MoveTo(Utf16Length(edit.Text()), extend); });
    case Key::Up:
      moveLine(1, extend);
      return true;
    case Key::Down:
      moveLine(-1, extend);
      return true;
    default:
      break;
  }
  if (!event.Control) return false;
  switch (static_cast<char32_t>(event.Key)) {
    case 'a':
      SelectAll();
      return true;
    case 'c':
      Copy();
      return true;
    case 'x':
      Cut();
      return true;
    case 'v':
      Paste();
      return true;
    default:
      return false;
  }
}

void InputField::moveLine(int up, bool extend) {
  if (!view) return;
  Rect caret = view->CaretBox();
  int place = view->IndexNear(caret.Center() + glm::vec2(0, caret.Size.y * static_cast<float>(up)));
  edit([&](TextEdit& edit) { edit.MoveTo(place, extend); });
}

// Caret and selection

void InputField::OnPointerClick(const PointerEvent& event) {
  bool first = !focused_;
  Focus();
  if (!focused_ || !view || text.empty()) return;
  first&& selectsAll ? SelectAll() : SetCaretPosition(view->IndexNear(event.In(view->node())));
}

void InputField::Select(int anchor, int focus) {
  edit([&](TextEdit& edit) { edit.Select(anchor, focus); });
}
void InputField::SelectAll() {
  edit([](TextEdit& edit) { edit.SelectAll(); });
}

void InputField::Copy() const {
  if (kind != InputKind::Password && !edit_.Selected().empty())
    SetClipboardText(std::string(edit_.Selected()));
}
void InputField::Cut() {
  Copy();
  if (kind != InputKind::Password && !edit_.Selected().empty()) edit([](TextEdit& edit) { edit.Type(""); });
}
void InputField::Paste() {
  edit([clip = ClipboardText()](TextEdit& edit) { edit.Type(clip); });
}

}  // namespace citywalk
