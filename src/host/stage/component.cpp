/*
 * Leads a component through its life and keeps the register of component classes. switchOn
 * compares whether the component should run with whether it does, and on a change joins or leaves
 * the host's lists of steps and calls the hook. end closes its scopes and calls the last hooks,
 * once. Registrations fill two tables, by name and by C++ type, from which Find and Of read.
 */
#include "host/stage/component.hpp"

#include <stdexcept>

#include "host/base/log.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {

// By now the derived part is gone and virtual calls reach only the empty hooks of Component. For a
// class's own OnDisable and OnDestroy, end() must have run earlier.
Component::~Component() { end(); }

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  if (!node_) return;
  node_->Touch();
  switchOn();
}

void Component::join(Step& step, Link& steps) {
  step.component = this;
  step.Join(steps);
}

void Component::switchOn() {
  if (ended_) return;
  bool live = node_->ActiveInTree();
  // Happens on an active node even when the component is disabled. The hook may switch off the
  // node or end the component, so the state is asked again below.
  if (live && !std::exchange(created_, true)) Guard(type_->Name, [&] { OnCreate(); });
  if (!live) routines_.End();
  bool run = enabled_ && node_->ActiveInTree() && !ended_;
  if (run == running_) return;
  // Set before the hooks, so that a hook which calls SetEnabled compares with the new state.
  running_ = run;
  if (!run) {
    for (Step* step : {&start_, &update_, &late_update_, &frame_end_}) step->Leave();
    host().Input.Lose(*this);
    return Guard(type_->Name, [&] { OnDisable(); });
  }
  Host& engine = host();
  // Lists are joined before OnEnable: if that hook disables the component, the nested call finds
  // the steps there and takes them out.
  if (!started_) join(start_, engine.starts_);
  if (type_->Updates) join(update_, engine.updates_);
  if (type_->LateUpdates) join(late_update_, engine.late_updates_);
  if (type_->FrameEnds) join(frame_end_, engine.frame_ends_);
  Guard(type_->Name, [&] { OnEnable(); });
}

void Component::end() {
  // Set first, so that a hook below can't start a second end, and switchOn does nothing from here
  // on.
  if (std::exchange(ended_, true)) return;
  routines_.Close();
  tasks_.Close();
  while (!scopes_.Alone()) {
    auto& place = static_cast<Scope::Place&>(*scopes_.next);
    // Taken out before it is closed, so the list shrinks with each round and the loop comes to an
    // end.
    place.Leave();
    place.scope->Close();
  }
  for (Step* step : {&start_, &update_, &late_update_, &frame_end_}) step->Leave();
  if (std::exchange(running_, false)) {
    host().Input.Lose(*this);
    Guard(type_->Name, [&] { OnDisable(); });
  }
  if (created_) Guard(type_->Name, [&] { OnDestroy(); });
  Forget();
}

Scope::Scope(Component& owner) {
  in_component_.scope = this;
  in_component_.Join(owner.scopes_);
}

namespace {

std::map<std::string_view, ComponentType>& TypesByName() {
  // Made at first use, because registrations run before main, from several .cpp files in no fixed
  // order.
  static std::map<std::string_view, ComponentType> types;
  return types;
}
std::unordered_map<std::type_index, const ComponentType*>& TypesByIndex() {
  static std::unordered_map<std::type_index, const ComponentType*> types;
  return types;
}

}  // namespace

ComponentRegistration::ComponentRegistration(ComponentType type) {
  auto [place, added] = TypesByName().emplace(type.Name, type);
  if (!added) throw std::logic_error(fmt::format("two components are called {}", type.Name));
  // Entries of a std::map keep their address when others are added, so this pointer stays good.
  TypesByIndex()[type.Type] = &place->second;
}

const ComponentType* ComponentType::Find(std::string_view name) {
  auto found = TypesByName().find(name);
  return found == TypesByName().end() ? nullptr : &found->second;
}

const ComponentType& ComponentType::Of(std::type_index type) {
  auto found = TypesByIndex().find(type);
  if (found == TypesByIndex().end())
    throw std::logic_error(fmt::format("{} has no HOST_COMPONENT in its .cpp", type.name()));
  return *found->second;
}

}  // namespace citywalk
