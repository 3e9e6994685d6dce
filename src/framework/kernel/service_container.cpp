#include "framework/kernel/service_container.hpp"

#include <algorithm>

namespace citywalk {

void ServiceContainer::RegisterInstance(Type base, Instance instance, const std::string& name,
                                        bool injectNow) {
  instances_[{base, name}] = instance;
  if (injectNow && instance) Inject(base, instance.get());
}

void ServiceContainer::Clear() {
  instances_.clear();
  mappings_.clear();
  relations_.clear();
}

ServiceContainer::Instance ServiceContainer::Resolve(Type base, const std::string& name, bool requireInstance,
                                                     const Arguments& arguments) {
  if (auto found = instances_.find({base, name}); found != instances_.end()) return found->second;
  if (requireInstance) return nullptr;
  auto mapped = mappings_.find({base, name});
  if (mapped == mappings_.end()) return nullptr;
  return cast(CreateInstance(mapped->second, arguments), mapped->second, base);
}

ServiceContainer::Instance ServiceContainer::ResolveRelation(Type tfor, Type tbase,
                                                             const Arguments& arguments) {
  auto found = relations_.find({tfor, tbase});
  if (found == relations_.end()) return nullptr;
  return cast(CreateInstance(found->second, arguments), found->second, tbase);
}

// Only what has a name counts, so the services aren't among them.
std::vector<ServiceContainer::Instance> ServiceContainer::ResolveAll(Type type) {
  std::vector<Instance> all;
  for (auto& [key, instance] : instances_)
    if (key.first == type && !key.second.empty()) all.push_back(instance);
  for (auto& [key, target] : mappings_) {
    bool fits = key.first == type || casts_.contains({key.first, type});
    if (fits && !key.second.empty())
      all.push_back(cast(cast(build(target, 0, {}), target, key.first), key.first, type));
  }
  return all;
}

ServiceContainer::Instance ServiceContainer::CreateInstance(Type type, const Arguments& arguments) {
  auto& constructors = types_[type].constructors;
  if (!arguments.empty() || constructors.empty()) return build(type, arguments.size(), arguments);
  auto& widest =
      *std::ranges::max_element(constructors, {}, [](auto& each) { return each.parameters.size(); });
  Arguments resolved;
  for (auto& [parameter, name] : widest.parameters) {
    Instance argument = Resolve(parameter, "");
    resolved.push_back(argument ? argument : Resolve(parameter, name));
  }
  return build(type, resolved.size(), resolved);
}

ServiceContainer::Instance ServiceContainer::build(Type type, size_t parameters, const Arguments& arguments) {
  auto& constructors = types_[type].constructors;
  auto fitting =
      std::ranges::find(constructors, parameters, [](auto& each) { return each.parameters.size(); });
  if (fitting == constructors.end())
    throw std::invalid_argument(std::string("no constructor fits ") + type.name());
  Instance made = fitting->make(arguments);
  Inject(type, made.get());
  return made;
}

void ServiceContainer::Inject(Type type, void* object) {
  auto found = types_.find(type);
  if (!object || found == types_.end()) return;
  for (auto& member : found->second.members) member.set(object, Resolve(member.type, member.injectName));
}

void ServiceContainer::InjectAll() {
  for (auto& [key, instance] : std::map(instances_)) Inject(key.first, instance.get());
}

// A base may begin elsewhere in the object.
ServiceContainer::Instance ServiceContainer::cast(Instance instance, Type from, Type to) const {
  auto found = casts_.find({from, to});
  return found == casts_.end() ? instance : found->second(instance);
}

void* ServiceContainer::keep(Instance instance) {
  if (instance.use_count() == 1) built_.push_back(instance);
  return instance.get();
}

}  // namespace citywalk
