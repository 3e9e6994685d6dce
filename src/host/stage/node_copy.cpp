/*
 * Copies a subtree in two passes. The first builds all nodes and components and notes each
 * original with its twin; the second copies the component fields and, with the finished list,
 * turns references inside the original into references inside the copy.
 */
#include "host/stage/node_copy.hpp"

namespace citywalk {
namespace {

class Copier {
 public:
  std::unique_ptr<Node> Copy(const Node& original) {
    auto copy = grow(original);
    // twinOf searches by halves, so the list must be complete and sorted by the original's address
    // first.
    std::ranges::sort(twins_);
    for (auto& [from, to] : components_)
      CopyFields(from->Type().Fields(), to->Type().FieldsOf(*to), from->Type().FieldsOf(*from),
                 [&](Object* target) { return twinOf(target); });
    return copy;
  }

 private:
  std::unique_ptr<Node> grow(const Node& original) {
    auto copy = std::make_unique<Node>(original.Name());
    twins_.emplace_back(&original, copy.get());
    copy->SetActive(original.ActiveSelf());
    copy->SetLayer(original.Layer());
    copy->SetAlpha(original.Alpha());
    copy->SetLocalAngles(original.LocalAngles());
    copy->SetLocalScale(original.LocalScale());
    copy->SetPivot(original.Pivot());
    copy->SetAnchors(original.AnchorMin(), original.AnchorMax());
    // After SetAnchors, which clears these flags.
    for (int axis : {0, 1}) copy->SetWasStretched(axis, original.Stretched(axis));
    copy->SetSizeDelta(original.SizeDelta());
    // The copy has no parent yet, so its anchor point is (0, 0) and the anchored position passes
    // through unchanged.
    copy->SetLocalPosition({original.AnchoredPosition(), original.LocalPosition().z});
    for (auto& component : original.Components()) {
      Component& twin = copy->Add(component->Type().Make());
      twin.SetEnabled(component->Enabled());
      twins_.emplace_back(component.get(), &twin);
      components_.emplace_back(component.get(), &twin);
    }
    for (auto& child : original.Children()) copy->Add(grow(*child));
    return copy;
  }

  Object* twinOf(Object* target) const {
    auto place = std::ranges::lower_bound(twins_, target, {}, &Twin::first);
    // A target outside the copied subtree, or null, stays as it is.
    return place != twins_.end() && place->first == target ? place->second : target;
  }

  using Twin = std::pair<const Object*, Object*>;
  std::vector<Twin> twins_;
  std::vector<std::pair<Component*, Component*>> components_;
};

}  // namespace

std::unique_ptr<Node> Copy(const Node& original) { return Copier().Copy(original); }

}  // namespace citywalk
