#pragma once
#include "framework/kernel/core.hpp"

namespace citywalk {

// Base of components that exist once: each lives on a node named after its class and is made when first asked
// for.
template <class T>
class BaseComponentSingleton : public Component {
 public:
  static T& Instance() { return findOrMake(host().Root); }
  static bool HasInstance() { return instance(); }
  static void InitInstance() { Instance(); }

  virtual void Dispose() {}
  void OnDestroy() override { Dispose(); }

 protected:
  static T& findOrMake(Node& parent) {
    if (T* existing = instance()) return *existing;
    const char* name = ComponentType::Of(typeid(T)).Name;
    Node* node = host().Find(name);
    if (!node) node = &parent.Add(name);
    T& made = node->GetOrAdd<T>();
    instance() = made;
    return made;
  }

 private:
  static Ref<T>& instance() {
    static Ref<T> one;
    return one;
  }
};

// Base of the managers: the same under the kernel's node, for the whole run.
template <class T>
class BaseManager : public BaseComponentSingleton<T> {
 public:
  static T& Instance() { return BaseManager::findOrMake(Core::Instance->node()); }
  static void InitInstance() { Instance(); }
};

}  // namespace citywalk
