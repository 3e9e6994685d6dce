#pragma once
#include <glm/glm.hpp>
#include <string_view>

#include "host/stage/node.hpp"

namespace citywalk {

// A canvas point in a node's own coordinates, and whether the node's rectangle holds it.
inline glm::vec2 LocalPoint(const Node& node, glm::vec2 canvas) { return node.FromWorld({canvas, 0}); }
inline bool Contains(const Node& node, glm::vec2 canvas) {
  return node.LocalRect().Contains(LocalPoint(node, canvas));
}

enum class PointerButton { Left, Middle, Right };

// A finger or the mouse, as its handlers see it. Points are canvas coordinates: those of the stage's root.
struct PointerEvent {
  static constexpr int kMouse = -1;

  int Id = 0;  // the finger, counted from 0, or kMouse
  PointerButton Button = PointerButton::Left;
  glm::vec2 Position{0};
  glm::vec2 Step{0};  // since the event before
  glm::vec2 PressPosition{0};
  Ref<citywalk::Node> PressNode;  // the topmost element where it went down
  Ref<citywalk::Node> Node;       // the topmost element where it is now

  glm::vec2 In(const citywalk::Node& node) const { return LocalPoint(node, Position); }
};

// What a component is besides, when it wants such events. Each goes to the nearest node, from the topmost
// element upwards, that has a handler for it, and there to all of them.
class PointerHandler {
 public:
  virtual ~PointerHandler() = default;
  virtual void OnPointerDown(const PointerEvent& event) {}
  virtual void OnPointerUp(const PointerEvent& event) {}
  virtual void OnPointerClick(const PointerEvent& event) {}  // between up and the end of a drag
  virtual void OnPointerExit(const PointerEvent& event) {}   // left the node; a finger also by being lifted
};

class DragHandler {
 public:
  virtual ~DragHandler() = default;
  // A finger was put down here or on something below. True when that stopped a movement: then it isn't a
  // click.
  virtual bool OnCatch(const PointerEvent& event) { return false; }
  virtual void OnBeginDrag(const PointerEvent& event) {}
  virtual void OnDrag(const PointerEvent& event) {}
  virtual void OnEndDrag(const PointerEvent& event) {}
};

class WheelHandler {
 public:
  virtual ~WheelHandler() = default;
  // Notches, up and right are positive. False lets it go on to whoever is above.
  virtual bool OnWheel(const PointerEvent& event, glm::vec2 notches) = 0;
};

class SelectHandler {
 public:
  virtual ~SelectHandler() = default;
  virtual void OnSelect() {}
  virtual void OnDeselect() {}
};

// Printable keys are their character: Key('a').
enum class Key : char32_t {
  Backspace = 8,
  Tab = 9,
  Enter = 13,
  Escape = 27,
  Delete = 127,
  Left = 0x110000,
  Right,
  Up,
  Down,
  Home,
  End,
  Back  // a phone's own
};

struct KeyEvent {
  citywalk::Key Key;
  bool Shift = false, Control = false;
};

// Gets the keyboard while its node is selected.
class KeyHandler {
 public:
  virtual ~KeyHandler() = default;
  virtual bool OnKey(const KeyEvent& event) { return false; }  // true: done with it, also with the back key
  virtual void OnText(std::string_view text) {}
  // What an input method is still working at; empty when it has ended.
  virtual void OnCompose(std::string_view text, int caret) {}
};

}  // namespace citywalk
