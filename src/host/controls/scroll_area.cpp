#include "host/controls/scroll_area.hpp"

#include "host/controls/scroll_bar.hpp"
#include "host/host.hpp"
#include "host/layout/arranger.hpp"

namespace citywalk {

HOST_COMPONENT(ScrollArea);

namespace {

constexpr float kTolerance = 0.001f;  // an overshoot that is none
constexpr float kAtRest = 1;          // units a second
constexpr float kUnseen = 0.2f;       // units that nobody misses
constexpr float kFast = 150;          // a finger that stops this doesn't click
constexpr float kWheelShare = 0.3f;   // of its way that the wheel goes in each frame

Rect BoundsIn(const Node& view, const Node& content) {
  glm::mat4 way =
      content.Parent() == &view ? content.ToParent() : glm::inverse(view.ToWorld()) * content.ToWorld();
  Rect rect = content.LocalRect();
  auto corner = [&](glm::vec2 at) { return glm::vec2(way * glm::vec4(at, 0, 1)); };
  glm::vec2 a = corner(rect.Min), b = corner(rect.Max());
  glm::vec2 c = corner({rect.Min.x, rect.Max().y}), d = corner({rect.Max().x, rect.Min.y});
  return Between(glm::min(glm::min(a, b), glm::min(c, d)), glm::max(glm::max(a, b), glm::max(c, d)));
}

// How far a finger moves what is already past its end: ever less.
float Stretched(float beyond, float view) {
  return std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view, beyond);
}

}  // namespace

ScrollArea::Place ScrollArea::measure() {
  LayOutNow(*content);
  Place place{View().LocalRect(), BoundsIn(View(), *content), content->AnchoredPosition()};
  glm::vec2 missing = glm::max(place.View.Size - place.Content.Size, 0.0f);
  place.Content.Min -= missing * content->Pivot();
  place.Content.Size += missing;
  return place;
}

// The way back to where nothing is past its end, for a content that was moved. The upper and the left end go
// first.
glm::vec2 ScrollArea::wayBack(const Place& place, glm::vec2 moved) const {
  glm::vec2 back{0};
  if (movementType == MovementType::Unrestricted) return back;
  glm::vec2 low = place.Content.Min + moved - place.View.Min;
  glm::vec2 high = place.View.Max() - place.Content.Max() - moved;
  if (horizontal) back.x = low.x > kTolerance ? -low.x : high.x > kTolerance ? high.x : 0;
  if (vertical) back.y = high.y > kTolerance ? high.y : low.y > kTolerance ? -low.y : 0;
  return back;
}

void ScrollArea::setContentPosition(glm::vec2 position) {
  glm::vec2 now = content->AnchoredPosition();
  content->SetAnchoredPosition({horizontal ? position.x : now.x, vertical ? position.y : now.y});
}

void ScrollArea::StopMovement() { velocity = wheel_ = {0, 0}; }

void ScrollArea::Shift(glm::vec2 way) {
  content->SetAnchoredPosition(content->AnchoredPosition() + way);
  speed_.Shift(way);
}

// By finger

bool ScrollArea::OnCatch(const PointerEvent&) {
  bool fast = !finger_ && glm::length(velocity) > kFast;
  if (!finger_) StopMovement();
  return fast;
}

// Across its own direction a drag belongs to the area around.
ScrollArea* ScrollArea::outerFor(const PointerEvent& event) const {
  glm::vec2 way = glm::abs(event.Position - event.PressPosition);
  int axis = way.x > way.y ? 0 : 1;
  if (scrolls(axis) || way.x == way.y) return nullptr;
  for (Node* above = node().Parent(); above; above = above->Parent())
    if (auto* area = above->Get<ScrollArea>(); area && area->Running() && area->scrolls(axis)) return area;
  return nullptr;
}

void ScrollArea::OnBeginDrag(const PointerEvent& event) {
  handed_to_ = finger_ ? nullptr : outerFor(event);
  if (handed_to_) return handed_to_->OnBeginDrag(event);
  grip(event);
  onBeginDrag(event);
}

void ScrollArea::grip(const PointerEvent& event) {
  if (event.Button != PointerButton::Left || !Running() || !content) return;
  if (finger_ && finger_ != event.Id) return;
  StopMovement();
  finger_ = event.Id;
  drag_from_ = event.In(View());
  content_from_ = last_set_ = content->AnchoredPosition();
  speed_.Begin(host().Clock.Now() - host().Clock.Step(), content_from_);
}

void ScrollArea::OnDrag(const PointerEvent& event) {
  if (handed_to_) return handed_to_->OnDrag(event);
  if (finger_ == event.Id && Running() && content) pull(event);
  onDrag(event);
}

// When somebody else has moved the content meanwhile, the finger goes on from there.
void ScrollArea::pull(const PointerEvent& event) {
  Place place = measure();
  content_from_ += place.Position - last_set_;
  glm::vec2 wanted = content_from_ + event.In(View()) - drag_from_;
  glm::vec2 back = wayBack(place, wanted - place.Position);
  wanted += back;
  for (int axis : {0, 1})
    if (movementType == MovementType::Elastic && back[axis] != 0)
      wanted[axis] -= Stretched(back[axis], place.View.Size[axis]);
  setContentPosition(wanted);
  last_set_ = content->AnchoredPosition();
}

void ScrollArea::OnEndDrag(const PointerEvent& event) {
  if (auto outer = std::exchange(handed_to_, nullptr)) return outer->OnEndDrag(event);
  if (finger_ == event.Id) finger_.reset();
  onEndDrag(event);
}

// By itself

void ScrollArea::OnLateUpdate() {
  if (!content) return;
  float seconds = host().Clock.Step();
  Place place = measure();
  if (finger_)
    velocity = inertia ? speed_.Follow(host().Clock.Now(), place.Position) : glm::vec2(0);
  else if (wheel_ != glm::vec2(0))
    followWheel(place);
  else if (seconds > 0)
    glide(place, seconds);
  if (content->AnchoredPosition() != place.Position) place = measure();
  if (last_ == place) return;
  last_ = place;
  showBars(place);
  onValueChanged(normalized(place));
}

void ScrollArea::glide(const Place& place, float seconds) {
  glm::vec2 back = wayBack(place, {0, 0}), position = place.Position;
  if (back == glm::vec2(0) && velocity == glm::vec2(0)) return;
  for (int axis : {0, 1}) {
    float& speed = velocity[axis];
    if (movementType == MovementType::Elastic && back[axis] != 0) {
      position[axis] = SmoothDamp(position[axis], position[axis] + back[axis], speed, elasticity, seconds);
      if (std::abs(speed) >= kAtRest) continue;
      speed = 0;
      if (std::abs(back[axis]) < kUnseen) position[axis] = place.Position[axis] + back[axis];
      continue;
    }
    speed = inertia ? speed * std::pow(decelerationRate, seconds) : 0;
    if (std::abs(speed) < kAtRest) {
      speed = 0;
      if (inertia) onAxisAtRest();
    }
    position[axis] += speed * seconds;
  }
  if (movementType == MovementType::Clamped) position += wayBack(place, position - place.Position);
  setContentPosition(position);
}

bool ScrollArea::OnWheel(const PointerEvent&, glm::vec2 notches) {
  if (!content || finger_) return false;
  Place place = measure();
  glm::vec2 hidden = place.Content.Size - place.View.Size;
  glm::vec2 way{-notches.x, -notches.y};
  if (!vertical && notches.x == 0) way = {notches.y, 0};
  for (int axis : {0, 1})
    if (!scrolls(axis) || hidden[axis] <= kTolerance) way[axis] = 0;
  if (way == glm::vec2(0)) return false;
  velocity = {0, 0};
  wheel_ += way * scrollSensitivity;
  return true;
}

void ScrollArea::followWheel(const Place& place) {
  glm::vec2 step = glm::length(wheel_) < kAtRest ? wheel_ : wheel_ * kWheelShare;
  wheel_ -= step;
  glm::vec2 back = wayBack(place, step);
  for (int axis : {0, 1})
    if (back[axis] != 0) wheel_[axis] = 0;
  setContentPosition(place.Position + step + back);
}

void ScrollArea::OnDisable() {
  finger_.reset();
  handed_to_ = nullptr;
  StopMovement();
}

// By code

glm::vec2 ScrollArea::normalized(const Place& place) const {
  glm::vec2 hidden = place.Content.Size - place.View.Size, at = place.View.Min - place.Content.Min;
  for (int axis : {0, 1})
    at[axis] = hidden[axis] > kTolerance ? at[axis] / hidden[axis] : at[axis] > 0 ? 1 : 0;
  return at;
}

glm::vec2 ScrollArea::NormalizedPosition() { return content ? normalized(measure()) : glm::vec2(0); }

void ScrollArea::setNormalized(int axis, float share) {
  if (!content) return;
  Place place = measure();
  float hidden = place.Content.Size[axis] - place.View.Size[axis];
  place.Position[axis] += place.View.Min[axis] - share * hidden - place.Content.Min[axis];
  content->SetAnchoredPosition(place.Position);
  velocity[axis] = wheel_[axis] = 0;
}

// Scroll bars

void ScrollArea::OnStart() {
  if (horizontalScrollbar)
    horizontalScrollbar->onValueChanged.Add(this, &ScrollArea::SetHorizontalNormalizedPosition);
  if (verticalScrollbar)
    verticalScrollbar->onValueChanged.Add(this, &ScrollArea::SetVerticalNormalizedPosition);
}

void ScrollArea::showBars(const Place& place) {
  glm::vec2 value = normalized(place), size = place.View.Size / glm::max(place.Content.Size, 1.0f);
  auto show = [&](ScrollBar* bar, int axis, ScrollBarVisibility visibility, float spacing) {
    if (!bar) return;
    bar->Show(value[axis], size[axis]);
    bool needed = place.Content.Size[axis] > place.View.Size[axis] + kTolerance;
    if (visibility != ScrollBarVisibility::Permanent) bar->node().SetActive(needed);
    if (visibility != ScrollBarVisibility::AutoHideAndExpandViewport || !viewport) return;
    float room = needed ? bar->node().Size()[1 - axis] + spacing : 0;
    glm::vec2 min = viewport->OffsetMin(), max = viewport->OffsetMax();
    axis == 0 ? min.y = room : max.x = -room;
    viewport->SetOffsets(min, max);
  };
  show(horizontalScrollbar, 0, horizontalScrollbarVisibility, horizontalScrollbarSpacing);
  show(verticalScrollbar, 1, verticalScrollbarVisibility, verticalScrollbarSpacing);
}

}  // namespace citywalk
