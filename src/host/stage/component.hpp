#pragma once
#include <memory>
#include <typeindex>

#include "host/data/fields.hpp"
#include "host/stage/node.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

struct ComponentType;

// What a node can do. Hooks are called only while the host runs the node; one that throws loses that call
// only.
class Component : public Object {
 public:
  Component() = default;
  ~Component() override;

  Node& node() const { return *node_; }
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool Running() const { return running_; }  // enabled on an active node
  template <class T>
  T* Get() const {
    return node_->Get<T>();
  }

  // Life, in this order
  virtual void OnCreate() {}      // once, when first active, at once
  virtual void OnEnable() {}      // at every activation
  virtual void OnStart() {}       // once, before the first frame in which it is drawn
  virtual void OnUpdate() {}      // every frame
  virtual void OnLateUpdate() {}  // after every OnUpdate
  virtual void OnFrameEnd() {}    // after drawing
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // once, if it was ever created
  virtual void OnPause(bool paused) {}
  virtual void OnQuit() {}
  // The node or something below was arranged anew; deepest nodes first, before drawing
  virtual void OnLayout() {}

  // What layout groups and fitters ask and do: parents first, all widths (axis 0) before any height (axis 1).
  // A size below zero is no wish; a height is the one at the node's present width.
  virtual float PreferredWidth() const { return -1; }
  virtual float PreferredHeight() const { return -1; }
  virtual float OwnSize(int axis) const { return -1; }  // the size that the component gives its node
  virtual void Arrange(int axis) {}                     // sizes and places the children

  // Tasks end with the component, routines also when its node becomes inactive
  Scope& Tasks() { return tasks_; }
  Scope& Routines() { return routines_; }

  const ComponentType& Type() const { return *type_; }

 private:
  BOOST_DESCRIBE_CLASS(Component, (), (), (), ())
  friend std::type_identity<Component> NearestDescribed(Component*) { return {}; }
  friend class Node;
  friend class Host;
  friend class Scope;
  struct Step : Link {
    Component* component = nullptr;
  };
  void switchOn();
  void join(Step& step, Link& steps);
  void end();

  Node* node_ = nullptr;
  const ComponentType* type_ = nullptr;
  Scope tasks_, routines_;
  Link scopes_;  // further scopes that end with this component
  Step start_, update_, late_update_, frame_end_;
  bool enabled_ = true, created_ = false, running_ = false, started_ = false, ended_ = false;
};

// A class of components as the layouts know it: made by name, with its described fields and the hooks that it
// really has.
struct ComponentType {
  const char* Name;
  std::type_index Type;
  std::unique_ptr<Component> (*Make)();
  const RecordType& (*Fields)();
  std::ptrdiff_t FieldsStart;  // from the Component
  bool Updates, LateUpdates, FrameEnds, Layouts;

  void* FieldsOf(Component& component) const { return reinterpret_cast<char*>(&component) + FieldsStart; }
  static const ComponentType* Find(std::string_view name);
  static const ComponentType& Of(std::type_index type);
};

struct ComponentRegistration {
  explicit ComponentRegistration(ComponentType type);
};

template <class T>
ComponentType DescribeComponent(const char* name) {
  using Described = field_detail::Described<T>;  // T, or else the base that has FIELDS
  return {
      .Name = name,
      .Type = typeid(T),
      .Make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
      .Fields = &RecordOf<Described>,
      .FieldsStart = field_detail::OffsetOfBase<T, Described>() - field_detail::OffsetOfBase<T, Component>(),
      .Updates = !std::is_same_v<decltype(&T::OnUpdate), decltype(&Component::OnUpdate)>,
      .LateUpdates = !std::is_same_v<decltype(&T::OnLateUpdate), decltype(&Component::OnLateUpdate)>,
      .FrameEnds = !std::is_same_v<decltype(&T::OnFrameEnd), decltype(&Component::OnFrameEnd)>,
      .Layouts = !std::is_same_v<decltype(&T::OnLayout), decltype(&Component::OnLayout)>};
}

// In the .cpp of every component class.
#define HOST_COMPONENT(T) \
  static const ::citywalk::ComponentRegistration registered_##T(::citywalk::DescribeComponent<T>(#T))

template <class T>
T& Node::Add() {
  return static_cast<T&>(Add(std::make_unique<T>()));
}

template <class T>
T* Node::Get() const {
  for (auto& component : components_)
    if (auto* found = dynamic_cast<T*>(component.get())) return found;
  return nullptr;
}

template <class T>
T* Node::GetInParents() const {
  for (const Node* node = this; node; node = node->Parent())
    if (T* found = node->Get<T>()) return found;
  return nullptr;
}

template <class T>
std::vector<T*> Node::GetBelow(bool inactive_too) const {
  std::vector<T*> found;
  auto look = [&](auto& self, const Node& node) -> void {
    if (!inactive_too && !node.ActiveSelf()) return;
    for (auto& component : node.components_)
      if (auto* one = dynamic_cast<T*>(component.get())) found.push_back(one);
    for (auto& child : node.children_) self(self, *child);
  };
  look(look, *this);
  return found;
}

}  // namespace citywalk
