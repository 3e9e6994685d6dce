#pragma once
#include "framework/core.hpp"

namespace citywalk {

// Base of the managers that exist once: each lives on a node named after its class under the kernel's node
// and is made when first asked for.
template <class T>
class BaseManager : public Component {
 public:
  static T& Instance() {
    if (T* existing = instance()) return *existing;
    const char* name = ComponentType::Of(typeid(T)).Name;
    Node* node = host().Find(name);
    if (!node) node = &Core::Instance->node().Add(name);
    T& made = node->GetOrAdd<T>();
    instance() = made;
    return made;
  }
  static bool HasInstance() { return instance(); }
  static void InitInstance() { Instance(); }

  virtual void Dispose() {}
  void OnDestroy() override { Dispose(); }

 private:
  static Ref<T>& instance() {
    static Ref<T> one;
    return one;
  }
};

}  // namespace citywalk
