/*
 * Keeps the stage's tree consistent while its nodes are moved, resized, switched and ended. The
 * setters that compare first do nothing for an equal value; otherwise they store it and mark the
 * way up to the root, through TouchLook for drawing alone or Touch for layout as well. Sizes and
 * activity flow the other way: fitToParent and switchOn go down from the changed node. Nodes leave
 * their parent through release, and what ends while its code may still be running is handed to the
 * host's buried_ list instead of being freed on the spot.
 */
#include "host/stage/node.hpp"

#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtx/euler_angles.hpp>

#include "host/host.hpp"

namespace citywalk {

// The rightmost factor works first, so a point turns about z, then x, then y. ToParent multiplies
// in the same order and SetWorldRotation takes angles apart in it; the three must change together.
glm::quat Rotation(glm::vec3 degrees) {
  glm::vec3 angles = glm::radians(degrees);
  return glm::angleAxis(angles.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angles.x, glm::vec3(1, 0, 0)) *
         glm::angleAxis(angles.z, glm::vec3(0, 0, 1));
}

Node::Node(std::string name) : name_(std::move(name)) {}

Node::~Node() { end(); }

void Node::SetActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  Touch();
  switchOn();
}

void Node::SetLayer(int layer) {
  layer_ = layer;
  for (auto& child : children_) child->SetLayer(layer);
}

// Hooks may add and remove children and components while this walks.
void Node::switchOn() {
  // Without a parent only the root can be live, so a template stays off even though its own
  // active_ is true.
  live_ = root_ || (active_ && parent_ && parent_->live_);
  for (size_t i = 0; i < components_.size();) {
    Component* component = components_[i].get();
    component->switchOn();
    // If a hook removed this component, the next one has slid into slot i, so i stays. With A, B,
    // C and A removing itself at 0, B is visited at 0 next.
    if (i < components_.size() && components_[i].get() == component) ++i;
  }
  for (size_t i = 0; i < children_.size();) {
    Node* child = children_[i].get();
    // A child whose live_ already fits is skipped with everything below it.
    if (child->live_ != (live_ && child->active_)) child->switchOn();
    if (i < children_.size() && children_[i].get() == child) ++i;
  }
}

Node* Node::Child(int index) const {
  return index >= 0 && index < ChildCount() ? children_[index].get() : nullptr;
}

Node& Node::Add(std::string name) { return Add(std::make_unique<Node>(std::move(name))); }

Node& Node::Add(std::unique_ptr<Node> child) {
  Node& added = *child;
  added.parent_ = this;
  children_.push_back(std::move(child));
  // The size needs parent_, and the hooks run by switchOn should find the node in its place with
  // its final size, so switchOn comes last.
  added.fitToParent();
  added.Touch();
  added.switchOn();
  return added;
}

// Gives ownership to the caller, or null for a node without a parent. It leaves live_ as it was:
// the caller has to follow with switchOn, Add or end.
std::unique_ptr<Node> Node::release() {
  if (!parent_) return nullptr;
  parent_->Touch();
  auto& siblings = parent_->children_;
  auto place = siblings.begin() + Index();
  std::unique_ptr<Node> self = std::move(*place);
  siblings.erase(place);
  parent_ = nullptr;
  return self;
}

std::unique_ptr<Node> Node::Detach() {
  auto self = release();
  switchOn();
  return self;
}

void Node::SetParent(Node& parent, bool keep_world) {
  // IsBelow also counts the node itself, so this refuses both a cycle and a node as its own
  // parent.
  if (&parent == parent_ || parent.IsBelow(*this)) return;
  // Read before release, since both are worked out through the old parents.
  glm::vec3 position = Position(), scale = WorldScale();
  auto self = release();
  if (!self) return;  // the root, or a template that somebody else owns
  // The node becomes the last child. As release didn't touch live_, a move between two live
  // parents never switches it off on the way.
  parent.Add(std::move(self));
  if (!keep_world) return;
  SetLocalScale(scale / parent.WorldScale());
  SetPosition(position);
}

// Needs a parent; the callers here check for one first.
int Node::Index() const {
  auto& siblings = parent_->children_;
  auto place = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == this; });
  return static_cast<int>(place - siblings.begin());
}

void Node::SetIndex(int index) {
  if (!parent_) return;
  auto& siblings = parent_->children_;
  // Out of range goes to the nearest end: among four siblings -1 becomes 0 and 9 becomes 3.
  int from = Index(), to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from == to) return;
  // Rotating keeps the others in order: moving B to 3 in A B C D gives A C D B.
  if (from < to)
    std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
  else
    std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
  Touch();
}

void Node::SetLast() {
  if (parent_) SetIndex(parent_->ChildCount() - 1);
}

bool Node::IsBelow(const Node& other) const {
  for (const Node* node = this; node; node = node->parent_)
    if (node == &other) return true;
  return false;
}

Node* Node::Find(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (auto& child : children_) {
    if (child->name_ != first) continue;
    if (slash == path.npos) return child.get();
    // Siblings may share a name. When the first "a" has no "b", "a/b" is still looked for in the
    // next "a".
    if (Node* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Node* Node::FindDeep(std::string_view name) const {
  for (auto& child : children_)
    if (child->name_ == name) return child.get();
  // One branch is searched to its bottom before the next, so a deep match under the first child
  // wins over a grandchild under the second.
  for (auto& child : children_)
    if (Node* found = child->FindDeep(name)) return found;
  return nullptr;
}

void Node::Destroy() {
  // A second call, or one after DestroyNow, queues nothing.
  if (std::exchange(destroyed_, true)) return;
  host().ending_.emplace_back(this);
}

void Node::DestroyNow() {
  destroyed_ = true;
  // Out of the tree first, so that whatever end calls finds no parent. A node without a parent
  // yields null here and stays with its owner.
  auto self = release();
  end();
  if (self) host().buried_.push_back(std::move(self));
}

void Node::end() {
  // Last to first, with the bound checked again because ending one component may remove others.
  for (size_t i = components_.size(); i-- > 0;)
    if (i < components_.size()) components_[i]->end();
  for (size_t i = children_.size(); i-- > 0;)
    if (i < children_.size()) children_[i]->end();
  live_ = false;
  Forget();
}

Component& Node::Add(std::unique_ptr<Component> component) {
  Component& added = *component;
  added.node_ = this;
  // For a polymorphic object typeid gives the class it was made as, not Component. This must be
  // set before switchOn runs.
  added.type_ = &ComponentType::Of(typeid(added));
  components_.push_back(std::move(component));
  Touch();
  added.switchOn();
  return added;
}

void Node::Remove(Component& component) {
  auto place = std::find_if(components_.begin(), components_.end(),
                            [&](auto& each) { return each.get() == &component; });
  if (place == components_.end()) return;
  auto removed = std::move(*place);
  components_.erase(place);
  removed->end();
  host().buried_.push_back(std::move(removed));
  Touch();
}

// The pivot's share between the anchors, measured from the parent's pivot. In a parent 200 wide
// with pivot 0.5, anchors 0 to 1 and pivot 0 give (0 - 0.5) * 200 = -100.
glm::vec2 Node::anchorPoint() const {
  if (!parent_) return {0, 0};
  return (glm::mix(anchor_min_, anchor_max_, pivot_) - parent_->pivot_) * parent_->size_;
}

glm::vec3 Node::LocalPosition() const { return {anchorPoint() + anchored_, z_}; }

void Node::SetLocalPosition(glm::vec3 position) {
  z_ = position.z;
  // Only the distance from the anchor point is stored, so the node moves along when its parent's
  // size changes.
  SetAnchoredPosition(glm::vec2(position) - anchorPoint());
}

void Node::SetLocalAngles(glm::vec3 degrees) {
  if (angles_ == degrees) return;
  angles_ = degrees;
  TouchLook();
}

void Node::SetLocalScale(glm::vec3 scale) {
  if (scale_ == scale) return;
  scale_ = scale;
  TouchLook();
}

glm::mat4 Node::ToParent() const {
  glm::mat4 matrix = glm::translate(glm::mat4(1), LocalPosition());
  if (angles_.y != 0) matrix = glm::rotate(matrix, glm::radians(angles_.y), {0, 1, 0});
  if (angles_.x != 0) matrix = glm::rotate(matrix, glm::radians(angles_.x), {1, 0, 0});
  if (angles_.z != 0) matrix = glm::rotate(matrix, glm::radians(angles_.z), {0, 0, 1});
  return scale_ == glm::vec3(1) ? matrix : glm::scale(matrix, scale_);
}

glm::mat4 Node::ToWorld() const { return parent_ ? parent_->ToWorld() * ToParent() : ToParent(); }

void Node::SetPosition(glm::vec3 world) { SetLocalPosition(parent_ ? parent_->FromWorld(world) : world); }

glm::vec3 Node::WorldScale() const { return parent_ ? parent_->WorldScale() * scale_ : scale_; }

glm::quat Node::WorldRotation() const {
  return parent_ ? parent_->WorldRotation() * Rotation(angles_) : Rotation(angles_);
}

void Node::SetWorldRotation(const glm::quat& rotation) {
  glm::quat local = parent_ ? glm::inverse(parent_->WorldRotation()) * rotation : rotation;
  glm::vec3 radians;
  glm::extractEulerAngleYXZ(glm::mat4_cast(local), radians.y, radians.x, radians.z);
  SetLocalAngles(glm::degrees(radians));
}

std::array<glm::vec3, 4> Node::WorldCorners() const {
  glm::mat4 world = ToWorld();
  Rect rect = LocalRect();
  glm::vec2 low = rect.Min, high = rect.Max();
  auto corner = [&](float x, float y) { return glm::vec3(world * glm::vec4(x, y, 0, 1)); };
  return {corner(low.x, low.y), corner(low.x, high.y), corner(high.x, high.y), corner(high.x, low.y)};
}

// Size is size_delta_ plus the anchors' share of the parent: anchors 0 to 1, a delta of -20 and a
// parent 300 wide give 280. It marks only the nodes it resizes; the callers here go on to Touch,
// which marks those above.
void Node::fitToParent() {
  glm::vec2 size = size_delta_;
  if (parent_) size += (anchor_max_ - anchor_min_) * parent_->size_;
  // The children's sizes depend on nothing else here, so an unchanged size ends the descent.
  if (size == size_) return;
  if (size.x != size_.x) arrangement_ = {};  // a height may hang on the width, never the other way round
  arrangement_.Loose = true;
  touched_ = true;
  size_ = size;
  for (auto& child : children_) child->fitToParent();
}

void Node::SetSizeDelta(glm::vec2 delta) {
  if (size_delta_ == delta) return;
  size_delta_ = delta;
  fitToParent();
  Touch();
}

void Node::SetSize(glm::vec2 size) {
  // Solves fitToParent for the delta: 280 wanted in a stretched parent of 300 gives -20.
  SetSizeDelta(parent_ ? size - (anchor_max_ - anchor_min_) * parent_->size_ : size);
}

void Node::SetPivot(glm::vec2 pivot) {
  if (pivot_ == pivot) return;
  pivot_ = pivot;
  Touch();
}

void Node::SetAnchors(glm::vec2 min, glm::vec2 max) {
  // Cleared even when the anchors stay the same, so SetWasStretched has to come after this call.
  was_stretched_[0] = was_stretched_[1] = false;
  if (anchor_min_ == min && anchor_max_ == max) return;
  anchor_min_ = min;
  anchor_max_ = max;
  fitToParent();
  Touch();
}

void Node::SetAnchoredPosition(glm::vec2 position) {
  if (anchored_ == position) return;
  anchored_ = position;
  TouchLook();
}

void Node::SetOffsets(glm::vec2 min, glm::vec2 max) {
  SetSizeDelta(max - min);
  // Turns OffsetMin and OffsetMax round: from 10 to 50 with pivot 0.5 gives size 40 and position
  // 30, and 30 - 40 * 0.5 is 10 again.
  SetAnchoredPosition(min + (max - min) * pivot_);
}

void Node::PinToEdge(Edge edge, float inset, float size) {
  int axis = edge == Edge::Left || edge == Edge::Right ? 0 : 1;
  bool far_end = edge == Edge::Right || edge == Edge::Top;
  glm::vec2 min = anchor_min_, max = anchor_max_, delta = size_delta_, place = anchored_;
  min[axis] = max[axis] = far_end ? 1 : 0;
  delta[axis] = size;
  // Measured from the edge to the pivot. Right with inset 10, size 100 and pivot 0.5 gives -10 -
  // 50 = -60, which puts the right side at -10. The other axis keeps its values.
  place[axis] = far_end ? -inset - size * (1 - pivot_[axis]) : inset + size * pivot_[axis];
  SetAnchors(min, max);
  SetSizeDelta(delta);
  SetAnchoredPosition(place);
}

void Node::SetAlpha(float alpha) {
  if (alpha_ == alpha) return;
  alpha_ = alpha;
  TouchLook();
}

void Node::SetControlAlpha(float share) {
  if (control_alpha_ == share) return;
  control_alpha_ = share;
  TouchLook();
}

// A hidden node may have kept its mark from an earlier change, so its parent is always asked.
void Node::TouchLook() {
  touched_ = true;
  // Stops at the first marked ancestor, taking those above it to have been marked along with it.
  for (Node* node = parent_; node && !node->touched_; node = node->parent_) node->touched_ = true;
}

void Node::Touch() {
  TouchLook();
  // Nothing cached and already due for layout. NaN equals nothing, itself included, hence isnan.
  auto fresh = [](const Arrangement& a) {
    return a.Loose && std::isnan(a.Preferred[0]) && std::isnan(a.Preferred[1]);
  };
  arrangement_ = {};
  // Ancestors may have measured themselves by this node, so their cached sizes go too, up to the
  // first that is already reset.
  for (Node* node = parent_; node && !fresh(node->arrangement_); node = node->parent_)
    node->arrangement_ = {};
}

}  // namespace citywalk
