#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// The controllers by name. All live on one node under the kernel's.
class ControllerManager {
 public:
  explicit ControllerManager(Node& kernel) : controllerRoot_(kernel.Add("ControllerManager")) {}

  // The controller of this class under this name; null when the name has another holder already.
  template <class T>
  T* AddController(const std::string& name) {
    T& controller = controllerRoot_->GetOrAdd<T>();
    return controller.cache ? dynamic_cast<T*>(registerAs(name, controller)) : &controller;
  }
  ControllerBase* GetController(const std::string& name) const;
  template <class T>
  T* GetController(const std::string& name) const {
    return dynamic_cast<T*>(GetController(name));
  }
  void RemoveController(const std::string& name);

  // A name that isn't registered may be that of a controller class, which is then made.
  AnyValue ExecuteCommand(const std::string& name, const std::string& command, const Args& args);
  Task<AnyValue> ExecuteCommandAsync(std::string name, std::string command, Args args);

  void Reset();
  void Dispose();

 private:
  ControllerBase* registerAs(const std::string& name, ControllerBase& controller);
  ControllerBase& find(const std::string& name);

  Ref<Node> controllerRoot_;
  std::map<std::string, Ref<ControllerBase>> controllers_;
};

}  // namespace citywalk
