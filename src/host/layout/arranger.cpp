#include "host/layout/arranger.hpp"

#include "host/base/log.hpp"

namespace citywalk {

void LayOutNow(Node& node) { Arranger::LayOut(node); }
float PreferredWidth(Node& node) { return Arranger::Preferred(node, 0); }
float PreferredHeight(Node& node) { return Arranger::Preferred(node, 1); }

// An OnLayout step may change sizes again, which takes another round.
void Arranger::LayOut(Node& node) {
  constexpr int kRounds = 10;
  for (int round = 0; node.arrangement_.Loose; ++round) {
    arrange(node, 0);
    arrange(node, 1);
    std::vector<Ref<Component>> arranged;
    settle(node, arranged);
    if (round == kRounds) return LogWarning("{}: its layout doesn't come to rest", node.Name());
    for (size_t i = arranged.size(); i-- > 0;)
      if (Component* component = arranged[i]) Guard(component->Type().Name, [&] { component->OnLayout(); });
  }
}

void Arranger::arrange(Node& node, int axis) {
  if (float size = OwnSize(node, axis); size >= 0) fit(node, axis, size);
  for (auto& component : node.components_)
    if (component->Enabled()) Guard(component->Type().Name, [&] { component->Arrange(axis); });
  for (auto& child : node.children_)
    if (child->active_ && child->arrangement_.Loose) arrange(*child, axis);
}

void Arranger::settle(Node& node, std::vector<Ref<Component>>& arranged) {
  node.arrangement_.Loose = false;
  for (auto& component : node.components_)
    if (component->Type().Layouts && component->Enabled()) arranged.emplace_back(component.get());
  for (auto& child : node.children_)
    if (child->active_ && child->arrangement_.Loose) settle(*child, arranged);
}

float Arranger::Preferred(Node& node, int axis) {
  float& known = node.arrangement_.Preferred[axis];
  if (!std::isnan(known)) return known;
  float wish = -1;
  for (auto& component : node.components_) {
    if (!component->Enabled()) continue;
    wish = std::max(wish, axis == 0 ? component->PreferredWidth() : component->PreferredHeight());
  }
  return known = wish;
}

float Arranger::OwnSize(Node& node, int axis) {
  float size = -1;
  for (auto& component : node.components_)
    if (component->Enabled()) size = std::max(size, component->OwnSize(axis));
  return size;
}

// The parents are being arranged already, so only what is below hears of the new size.
void Arranger::resize(Node& node, int axis, float size) {
  if (node.size_[axis] == size) return;
  node.size_delta_[axis] += size - node.size_[axis];
  node.fitToParent();
  node.TouchLook();
}

// It grows away from its pivot; one without a pivot of its own, away from the edge that it hangs from.
void Arranger::fit(Node& node, int axis, float size) {
  float grown = size - node.size_[axis], anchor = node.anchor_min_[axis];
  resize(node, axis, size);
  bool at_edge = anchor == node.anchor_max_[axis] && (anchor == 0 || anchor == 1);
  if (at_edge && node.pivot_[axis] == 0.5f) node.anchored_[axis] += (0.5f - anchor) * grown;
}

void Arranger::Hang(Node& child, int axis, float inset, float size) {
  float anchor = axis == 0 ? 0 : 1;
  float place = axis == 0 ? inset + size * child.pivot_.x : -inset - size * (1 - child.pivot_.y);
  if (child.anchor_min_[axis] != anchor || child.anchor_max_[axis] != anchor) {
    child.was_stretched_[axis] = child.Stretched(axis);
    child.size_delta_[axis] = child.size_[axis];
    child.anchor_min_[axis] = child.anchor_max_[axis] = anchor;
  }
  resize(child, axis, size);
  if (child.anchored_[axis] == place) return;
  child.anchored_[axis] = place;
  child.TouchLook();
}

}  // namespace citywalk
