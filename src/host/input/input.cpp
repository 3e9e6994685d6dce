#include "host/input/input.hpp"

#include <ranges>

#include "host/base/log.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/tap_group.hpp"
#include "host/input/touch_area.hpp"

namespace citywalk {
namespace {

constexpr double kFirstMoment = 0.8;  // seconds in which what has come takes no click
constexpr double kNextTap = 0.5;      // seconds in which an impatient finger taps once more
constexpr double kPatience = 3;       // seconds after which whoever still taps means it

template <class Handler>
bool Handles(const Node& node) {
  for (auto& component : node.Components())
    if (component->Running() && dynamic_cast<Handler*>(component.get())) return true;
  return false;
}

template <class Handler>
Node* Nearest(Node* node) {
  while (node && !Handles<Handler>(*node)) node = node->Parent();
  return node;
}

// Each handler of the node, also when one of them destroys it.
template <class Handler, class Call>
void Send(Node* node, Call&& call) {
  if (!node) return;
  std::vector<Ref<Component>> components;
  for (auto& component : node->Components()) components.emplace_back(component.get());
  for (auto& component : components) {
    if (!component || !component->Running()) continue;
    if (auto* handler = dynamic_cast<Handler*>(component.Get()))
      Guard(component->Type().Name, [&] { call(*handler); });
  }
}

// From the node up to where the other one is below, too.
template <class Visit>
void EachLeft(Node* node, const Node* other, Visit&& visit) {
  std::vector<Ref<Node>> left;
  for (; node && !(other && other->IsBelow(*node)); node = node->Parent()) left.emplace_back(node);
  for (auto& each : left)
    if (each) visit(*each);
}

bool LetsTapsThrough(const Node* node) {
  for (; node; node = node->Parent())
    if (auto* group = node->Get<TapGroup>(); group && group->Running() && !group->takesTaps) return true;
  return false;
}

}  // namespace

void Input::Press(int finger, glm::vec2 at, PointerButton button) {
  happened_.push_back({[=, this] { press(finger, at, button); }, {}});
}
void Input::Move(int finger, glm::vec2 at) {
  if (!happened_.empty() && happened_.back().Moved == finger) happened_.pop_back();
  happened_.push_back({[=, this] { move(finger, at); }, finger});
}
void Input::Release(int finger, glm::vec2 at) {
  happened_.push_back({[=, this] { release(finger, at); }, {}});
}
void Input::Wheel(glm::vec2 at, glm::vec2 notches) {
  happened_.push_back({[=, this] { wheel(at, notches); }, {}});
}
void Input::KeyDown(KeyEvent key) {
  happened_.push_back({[=, this] { keyDown(key); }, {}});
}
void Input::KeyUp(KeyEvent key) {
  happened_.push_back({[=, this] { keyUp(key); }, {}});
}
void Input::Type(std::string text) {
  happened_.push_back(
      {[=, this] { Send<KeyHandler>(selected_, [&](auto& each) { each.OnText(text); }); }, {}});
}
void Input::Compose(std::string text, int caret) {
  happened_.push_back(
      {[=, this] { Send<KeyHandler>(selected_, [&](auto& each) { each.OnCompose(text, caret); }); }, {}});
}

void Input::Frame() {
  primary_.WentDown = primary_.WentUp = back_.WentDown = back_.WentUp = false;
  followNeighbours();
  handling_ = true;
  for (auto& happening : std::exchange(happened_, {})) happening.Run();
  handling_ = false;
  followPair();
  followWheel();
}

// One pointer

void Input::press(int finger, glm::vec2 at, PointerButton button) {
  bool touch = finger != PointerEvent::kMouse;
  Pointer& pointer = pointers_[finger];
  if (pointer.Down) return;
  pointer.Event.Id = finger;
  pointer.Event.Button = button;
  goTo(pointer, at, NodeAt(at));
  pointer.Event.PressPosition = at;
  pointer.Event.PressNode = pointer.Event.Node;
  pointer.Down = true;
  pointer.Click = Meant(at);
  double now = host().Clock.Now();
  if (!pointer.Click)  // nor is the next one, if it follows as quickly
    for (Neighbour& each : neighbours_)
      if (each.Taker && each.Taker == Nearest<PointerHandler>(pointer.Event.Node) &&
          now < each.Came + kPatience)
        each.Since = std::max(each.Since, now + kNextTap - kFirstMoment);
  if (touch) fingers_.push_back(finger);
  if (!primary_.Held && (touch || button == PointerButton::Left)) {
    primary_ = {true, true, primary_.WentUp, at, at, pointer.Event.Node, again(at), now};
    primary_finger_ = finger;
  }

  PointerEvent event = pointer.Event;
  Node* node = event.Node;
  if (selected_ && Nearest<SelectHandler>(node) != selected_) Select(nullptr);
  pointer.Press = Nearest<PointerHandler>(node);
  pointer.Drag = Nearest<DragHandler>(node);
  for (Node* above = pointer.Drag; above; above = above->Parent())
    Send<DragHandler>(above, [&](auto& each) { pointer.Click &= !each.OnCatch(event); });
  Send<PointerHandler>(pointer.Press, [&](auto& each) { each.OnPointerDown(event); });
}

void Input::goTo(Pointer& pointer, glm::vec2 at, Node* node) {
  PointerEvent& event = pointer.Event;
  event.Step = at - event.Position;
  event.Position = at;
  Ref<Node> before = event.Node;
  event.Node = node;
  if (before == node) return;
  PointerEvent now = event;
  EachLeft(before, node,
           [&](Node& left) { Send<PointerHandler>(&left, [&](auto& each) { each.OnPointerExit(now); }); });
}

void Input::move(int finger, glm::vec2 at) {
  if (finger == primary_finger_ || (finger == PointerEvent::kMouse && !primary_.Held)) primary_.Position = at;
  auto found = pointers_.find(finger);
  if (found == pointers_.end() && finger != PointerEvent::kMouse) return;
  Pointer& pointer = pointers_[finger];
  goTo(pointer, at, NodeAt(at));
  if (!pointer.Down || !pointer.Drag) return;
  if (!pointer.Dragging && glm::distance(at, pointer.Event.PressPosition) >= kDragStart) startDrag(pointer);
  if (!pointer.Dragging) return;
  PointerEvent event = pointer.Event;
  Send<DragHandler>(pointer.Drag, [&](auto& each) { each.OnDrag(event); });
}

// Who was pressed and isn't dragged itself gives the finger up.
void Input::startDrag(Pointer& pointer) {
  pointer.Dragging = true;
  last_tap_.reset();
  PointerEvent event = pointer.Event;
  if (pointer.Press != pointer.Drag) {
    pointer.Click = false;
    Ref<Node> pressed = std::exchange(pointer.Press, nullptr);
    Send<PointerHandler>(pressed, [&](auto& each) { each.OnPointerUp(event); });
  }
  Send<DragHandler>(pointer.Drag, [&](auto& each) { each.OnBeginDrag(event); });
}

void Input::release(int finger, glm::vec2 at) {
  auto found = pointers_.find(finger);
  if (found == pointers_.end() || !found->second.Down) return;
  if (finger == primary_finger_ && primary_.Held) {
    primary_.Held = false;
    primary_.WentUp = true;
    primary_.Position = at;
  }
  if (std::erase(fingers_, finger)) endPair();
  goTo(found->second, at, NodeAt(at));
  Pointer pointer = found->second;
  if (finger == PointerEvent::kMouse)
    found->second.Down = found->second.Dragging = false;
  else
    pointers_.erase(found);

  PointerEvent event = pointer.Event;
  bool click = pointer.Click && Nearest<PointerHandler>(event.Node) == pointer.Press;
  if (click && !pointer.Dragging) remember(at, pointer.Press);
  Send<PointerHandler>(pointer.Press, [&](auto& each) { each.OnPointerUp(event); });
  if (click) Send<PointerHandler>(pointer.Press, [&](auto& each) { each.OnPointerClick(event); });
  if (pointer.Dragging) Send<DragHandler>(pointer.Drag, [&](auto& each) { each.OnEndDrag(event); });
  if (finger != PointerEvent::kMouse) goTo(pointer, at, nullptr);
}

void Input::Cancel() {
  std::vector<std::pair<int, glm::vec2>> down;
  for (auto& [finger, pointer] : pointers_)
    if (pointer.Down) {
      pointer.Click = false;
      down.emplace_back(finger, pointer.Event.Position);
    }
  for (auto& [finger, at] : down) release(finger, at);
}

void Input::Lose(Component& component) {
  auto* handler = dynamic_cast<DragHandler*>(&component);
  if (!handler) return;
  for (auto& [finger, pointer] : pointers_) {
    if (!pointer.Dragging || pointer.Drag != &component.node()) continue;
    pointer.Dragging = pointer.Click = false;
    Ref<Node> dragged = std::exchange(pointer.Drag, nullptr);
    PointerEvent event = pointer.Event;
    Guard(component.Type().Name, [&] { handler->OnEndDrag(event); });
    Send<DragHandler>(dragged, [&](auto& each) { each.OnEndDrag(event); });
  }
}

void Input::Tap(Node& node) {
  PointerEvent event;
  event.Position = event.PressPosition = glm::vec2(node.ToWorld(glm::vec3(node.LocalRect().Center(), 0)));
  event.Node = event.PressNode = node;
  Ref<Node> handler = Nearest<PointerHandler>(&node);
  Send<PointerHandler>(handler, [&](auto& each) { each.OnPointerDown(event); });
  Send<PointerHandler>(handler, [&](auto& each) { each.OnPointerUp(event); });
  Send<PointerHandler>(handler, [&](auto& each) { each.OnPointerClick(event); });
}

std::vector<glm::vec2> Input::Fingers() const {
  std::vector<glm::vec2> places;
  for (int finger : fingers_) places.push_back(pointers_.at(finger).Event.Position);
  return places;
}

Node* Input::NodeAt(glm::vec2 point) const {
  auto nodes = NodesAt(point);
  return nodes.empty() ? nullptr : nodes.front();
}

std::vector<Node*> Input::NodesAt(glm::vec2 point) const {
  std::vector<Node*> found;
  for (const SeenGraphic& seen : std::views::reverse(host().Screen.Seen()))
    if (seen.Holds(point) && seen.Graphic->takesTaps && !LetsTapsThrough(&seen.Graphic->node()))
      found.push_back(&seen.Graphic->node());
  return found;
}

// The place of the last tap

namespace {

constexpr float kFinger = 88;  // how far from it a second tap may fall
constexpr double kLongAgo = -1;

// Who would get a tap around there, frontmost first. A mask, which isn't seen and does nothing, covers
// nobody.
std::vector<Node*> TakersAround(glm::vec2 point) {
  std::vector<Node*> takers;
  Rect place = Intersection({point - kFinger, glm::vec2(2 * kFinger)}, host().Root.LocalRect());
  for (const SeenGraphic& seen : std::views::reverse(host().Screen.Seen())) {
    Graphic* graphic = seen.Graphic;
    if (!graphic || !graphic->takesTaps) continue;
    Rect area = Intersection(seen.ToCanvas.Around(graphic->node().LocalRect()), seen.Clip);
    if (!area.Overlaps(place) || LetsTapsThrough(&graphic->node())) continue;
    Node* taker = Nearest<PointerHandler>(&graphic->node());
    if (taker && std::ranges::find(takers, taker) == takers.end()) takers.push_back(taker);
    bool covers = area.Contains(place.Min) && area.Contains(place.Max());
    if (covers && (taker || !dynamic_cast<TouchArea*>(graphic))) break;
  }
  return takers;
}

}  // namespace

// What is around already was meant as well, unless it has only just come itself.
void Input::remember(glm::vec2 at, Node* taker) {
  auto before = std::exchange(neighbours_, {{taker, kLongAgo}});
  for (Node* near : TakersAround(at)) {
    auto known = std::ranges::find(before, near, &Neighbour::taker);
    neighbours_.push_back({near, known == before.end() ? kLongAgo : known->Since});
  }
  last_tap_ = at;
  went_back_ = taker && LeadsBack && LeadsBack(*taker);
}

void Input::followNeighbours() {
  if (!last_tap_) return;
  std::erase_if(neighbours_, [](auto& each) { return !each.Taker || !each.Taker->ActiveInTree(); });
  for (Node* near : TakersAround(*last_tap_)) since(*near);
}

double Input::since(Node& taker) {
  auto known = std::ranges::find(neighbours_, &taker, &Neighbour::taker);
  if (known != neighbours_.end()) return known->Since;
  return neighbours_.emplace_back(taker, host().Clock.Now()).Since;
}

bool Input::again(glm::vec2 at) const { return last_tap_ && glm::distance(at, *last_tap_) <= kFinger; }

bool Input::Meant(glm::vec2 at) {
  if (!again(at)) return true;
  Node* taker = Nearest<PointerHandler>(NodeAt(at));
  return !taker || (went_back_ && LeadsBack(*taker)) || host().Clock.Now() - since(*taker) >= kFirstMoment;
}

// What the press itself brought isn't ended by it.
bool Input::PressMeant(double since) const {
  double shown = primary_.Since - since;
  return primary_.Again ? shown >= kFirstMoment : shown > 0;
}

void Input::Renew(const Node& filled) {
  for (Neighbour& each : neighbours_)
    if (each.Taker && each.Taker->IsBelow(filled)) each.Since = each.Came = host().Clock.Now();
}

// Keyboard

void Input::Select(Node* node) {
  if (selected_ == node) return;
  Ref<Node> before = std::exchange(selected_, node);
  Send<SelectHandler>(before, [](auto& each) { each.OnDeselect(); });
  if (selected_ == node) Send<SelectHandler>(node, [](auto& each) { each.OnSelect(); });
}

void Input::keyDown(KeyEvent key) {
  bool done = false;
  Send<KeyHandler>(selected_, [&](auto& each) { done |= each.OnKey(key); });
  if (!done && (key.Key == Key::Escape || key.Key == Key::Back) && !back_.Held)
    back_.WentDown = back_.Held = true;
}

void Input::keyUp(KeyEvent key) {
  if (key.Key != Key::Escape && key.Key != Key::Back) return;
  back_.WentUp = std::exchange(back_.Held, false);
}

}  // namespace citywalk
