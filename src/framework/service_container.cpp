#include "framework/service_container.hpp"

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

ServiceContainer::Instance ServiceContainer::Resolve(Type base, const std::string& name,
                                                     bool requireInstance) {
  if (auto found = instances_.find({base, name}); found != instances_.end()) return found->second;
  if (requireInstance) return nullptr;
  auto mapped = mappings_.find({base, name});
  return mapped == mappings_.end() ? nullptr : CreateInstance(mapped->second);
}

// Only what has a name counts, so the services aren't among them.
std::vector<ServiceContainer::Instance> ServiceContainer::ResolveAll(Type type) {
  std::vector<Instance> all;
  for (auto& [key, instance] : instances_)
    if (key.first == type && !key.second.empty()) all.push_back(instance);
  for (auto& [key, target] : mappings_) {
    auto& bases = types_[key.first].standsFor;
    bool fits = key.first == type || std::ranges::find(bases, type) != bases.end();
    if (fits && !key.second.empty()) all.push_back(CreateInstance(target));
  }
  return all;
}

ServiceContainer::Instance ServiceContainer::CreateInstance(Type type) {
  auto& constructors = types_[type].constructors;
  if (constructors.empty())
    throw std::invalid_argument(std::string("no constructor known for ") + type.name());
  auto& widest =
      *std::ranges::max_element(constructors, {}, [](auto& each) { return each.parameters.size(); });
  std::vector<Instance> arguments;
  for (auto& [parameter, name] : widest.parameters) {
    Instance argument = Resolve(parameter, "");
    arguments.push_back(argument ? argument : Resolve(parameter, name));
  }
  Instance made = widest.make(arguments);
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

void* ServiceContainer::keep(Instance instance) {
  if (instance.use_count() == 1) built_.push_back(instance);
  return instance.get();
}

}  // namespace citywalk
