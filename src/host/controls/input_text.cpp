#include "host/controls/input_text.hpp"

#include "host/host.hpp"

namespace citywalk {
namespace {

HOST_COMPONENT(InputText);

// How far to move a text that is longer than the room, so that its caret is seen and no room stays empty.
float Follow(float shift, glm::vec2 text, glm::vec2 caret, float room) {
  if (text.y - text.x <= room) return 0;
  shift = std::min(std::max(shift, room - caret.y), -caret.x);
  return std::min(std::max(shift, room - text.y), -text.x);
}

}  // namespace

void InputText::Show(State state) {
  SetMarkup(false);
  SetWrapping(state.MultiLine);
  SetText(state.Text);
  state_ = std::move(state);
  shown_at_ = host().Clock.Now();
  followCaret();
}

Rect InputText::CaretBox() const {
  Rect box = Layout().CaretBox(state_.Caret);
  return {node().LocalRect().Min + shift_ + box.Min, {caretWidth, box.Size.y}};
}

void InputText::followCaret() {
  auto& layout = Layout();
  Rect caret = layout.CaretBox(state_.Focused ? state_.Caret : 0);
  glm::vec2 room = node().Size();
  float left = room.x, right = 0;
  for (auto& line : layout.Lines) {
    left = std::min(left, line.Left);
    right = std::max(right, line.Left + line.Width + caretWidth);
  }
  float bottom = layout.Lines.back().Top - layout.Lines.back().Height, top = layout.Lines.front().Top;
  shift_.x = Follow(shift_.x, {left, right}, {caret.Min.x, caret.Min.x + caretWidth}, room.x);
  shift_.y = state_.MultiLine ? Follow(shift_.y, {bottom, top}, {caret.Min.y, caret.Max().y}, room.y) : 0;
}

void InputText::Paint(Brush& brush) {
  followCaret();
  Rect rect = node().LocalRect();
  auto fill = [&](Rect box, Color color) {
    box = Intersection(box, rect);
    if (!box.Empty()) brush.Fill(box, color);
  };
  auto boxes = [&](int from, int to) {
    auto found = Layout().Boxes(from, to);
    for (Rect& box : found) box.Min += rect.Min + shift_;
    return found;
  };

  for (Rect& box : boxes(state_.SelectedFrom, state_.SelectedTo)) fill(box, selectionColor);
  paintText(brush, state_.Hint ? hintColor : color, shift_, Intersection(rect, brush.Window()));
  for (Rect& box : boxes(state_.ComposedFrom, state_.ComposedTo)) fill({box.Min, {box.Size.x, 2}}, color);
  bool blinks = std::fmod(host().Clock.Now() - shown_at_, 1) >= 0.5;
  if (state_.Focused && !blinks) fill(CaretBox(), caretColor);
}

}  // namespace citywalk
