#pragma once
#include "host/controls/input_text.hpp"
#include "host/input/pointer.hpp"
#include "host/text/text_edit.hpp"

namespace citywalk {

// How a visitor left an input field.
enum class EditEnd { None, Done, Cancelled, FocusLost };

// Takes text from the keyboard, the input method and the clipboard. The InputText below it shows the text; a
// field without one makes its own.
class InputField : public Component, public PointerHandler, public SelectHandler, public KeyHandler {
 public:
  // Text
  const std::string& Text() const { return text; }
  void SetText(std::string_view value) { set(value, true); }
  void SetTextSilently(std::string_view value) { set(value, false); }
  Event<const std::string&> onValueChanged;
  Event<const std::string&> onEndEdit;
  EditEnd EndedBy() const { return ended_by_; }
  void SetPlaceholder(std::string value);
  void SetInteractable(bool value);

  // Keyboard
  bool IsFocused() const { return focused_; }
  void Focus();
  void EndEdit(EditEnd how);

  // Caret and selection: places count UTF-16 units. The caret is the selection's moving end.
  int CaretPosition() const { return edit_.Focus(); }
  int SelectionAnchor() const { return edit_.Anchor(); }
  void SetCaretPosition(int place) { Select(place, place); }
  void Select(int anchor, int focus);
  void SelectAll();
  void Copy() const;
  void Cut();
  void Paste();

  // By the host
  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override { EndEdit(EditEnd::FocusLost); }
  bool OnKey(const KeyEvent& event) override;
  void OnText(std::string_view typed) override;
  void OnCompose(std::string_view typed, int caret) override;

 private:
  template <class Step>
  void edit(Step step, bool tell = true);
  void set(std::string_view value, bool tell);
  void moveLine(int down, bool extend);
  void show();

  std::string text, placeholder;
  InputKind kind = InputKind::Text;
  int characterLimit = 0;  // 0: none
  bool multiLine = false;
  bool interactable = true;
  bool selectsAll = false;  // the first tap: what is typed takes the old text's place
  Ref<InputText> view;
  FIELDS(InputField, Component, text, placeholder, kind, characterLimit, multiLine, interactable, selectsAll,
         view)

  TextEdit edit_;
  bool focused_ = false;
  EditEnd ended_by_ = EditEnd::None;
  std::string composed_;  // what the input method is still working at
  int composed_caret_ = 0;
};

}  // namespace citywalk
