#pragma once
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <vector>

#include "framework/kernel/args.hpp"
#include "host/base/object.hpp"

namespace citywalk {

// Instances, type mappings and relations by type and optional name. The app asks it for its services; a
// service is reached by its class without a name.
//
// What can be built on demand is made known once with Buildable: its constructors with their parameters, and
// the members to be injected.
class ServiceContainer {
 public:
  using Type = std::type_index;
  using Instance = std::shared_ptr<void>;  // owned when built here, a mere handle for services
  using Arguments = std::vector<Instance>;

  // Instances
  template <class T>
  void RegisterInstance(T* instance, const std::string& name = "", bool injectNow = true) {
    RegisterInstance(typeid(T), Instance(std::shared_ptr<void>(), instance), name, injectNow);
  }
  void RegisterInstance(Type base, Instance instance, const std::string& name = "", bool injectNow = true);
  void Clear();

  // What is registered, to be read and changed
  using Key = std::pair<Type, std::string>;
  using TypeInstanceCollection = std::map<Key, Instance>;
  using TypeMappingCollection = std::map<Key, Type>;
  using TypeRelationCollection = std::map<std::pair<Type, Type>, Type>;
  TypeInstanceCollection& Instances() { return instances_; }
  TypeMappingCollection& Mappings() { return mappings_; }
  TypeRelationCollection& RelationshipMappings() { return relations_; }

  // Mappings and relations
  template <class Source, class Target>
  void Register(const std::string& name = "") {
    StandsFor<Target, Source>();
    mappings_.insert_or_assign({typeid(Source), name}, Type(typeid(Target)));
  }
  template <class For, class Base, class Concrete>
  void RegisterRelation() {
    StandsFor<Concrete, Base>();
    relations_.insert_or_assign({typeid(For), typeid(Base)}, Type(typeid(Concrete)));
  }
  // Mappings and relations tell this of their classes by themselves.
  template <class Derived, class Base>
  void StandsFor() {
    casts_[{typeid(Derived), typeid(Base)}] = [](const Instance& derived) -> Instance {
      return std::shared_ptr<Base>(std::static_pointer_cast<Derived>(derived));
    };
  }

  // Null when nothing is registered, or only a mapping while an instance is required. The arguments go to the
  // constructor of what is built.
  template <class T>
  T* Resolve(const std::string& name = "", bool requireInstance = false, const Arguments& arguments = {}) {
    return static_cast<T*>(keep(Resolve(typeid(T), name, requireInstance, arguments)));
  }
  Instance Resolve(Type base, const std::string& name, bool requireInstance = false,
                   const Arguments& arguments = {});
  template <class T>
  std::vector<T*> ResolveAll() {
    std::vector<T*> all;
    for (auto& each : ResolveAll(typeid(T))) all.push_back(static_cast<T*>(keep(std::move(each))));
    return all;
  }
  std::vector<Instance> ResolveAll(Type type);
  template <class For, class Base>
  Base* ResolveRelation(const Arguments& arguments = {}) {
    return static_cast<Base*>(keep(ResolveRelation(typeid(For), typeid(Base), arguments)));
  }
  Instance ResolveRelation(Type tfor, Type tbase, const Arguments& arguments = {});

  // Building and injection
  struct Parameter {
    Type type;
    std::string name;
  };
  struct Constructor {
    std::vector<Parameter> parameters;
    std::function<Instance(const Arguments&)> make;
  };
  struct Member {
    Type type;
    std::string injectName;
    std::function<void(void* object, const Instance& value)> set;
  };
  struct Buildable {
    std::vector<Constructor> constructors;
    std::vector<Member> members;
  };
  void Describe(Type type, Buildable description) { types_[type] = std::move(description); }
  // With the constructor that takes these arguments; without any, with the one that takes the most, each
  // resolved by type, then by type and its own name.
  Instance CreateInstance(Type type, const Arguments& arguments = {});
  void Inject(Type type, void* object);
  void InjectAll();

 private:
  Instance build(Type type, size_t parameters, const Arguments& arguments);
  Instance cast(Instance instance, Type from, Type to) const;
  void* keep(Instance instance);  // what was built lives as long as the container

  TypeInstanceCollection instances_;
  TypeMappingCollection mappings_;
  TypeRelationCollection relations_;
  std::map<Type, Buildable> types_;
  std::map<std::pair<Type, Type>, std::function<Instance(const Instance&)>> casts_;  // from a class to a base
  std::vector<Instance> built_;
};
using IGameContainer = ServiceContainer;

}  // namespace citywalk
