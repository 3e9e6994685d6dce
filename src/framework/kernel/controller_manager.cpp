#include "framework/kernel/controller_manager.hpp"

#include "framework/developer/debugger.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {

Task<AnyValue> ControllerBase::ExecuteCommandAsync(std::string command, Args args) { co_return AnyValue{}; }

Core& ControllerBase::CoreMgr() const { return *Core::Instance; }
void ControllerBase::SendCommand(const std::string& controller, const std::string& command,
                                 AnyValue body) const {
  CoreMgr().SendCommand(controller, command, {std::move(body)});
}
void ControllerBase::PostNotification(const std::string& name, const Args& args) const {
  CoreMgr().PostNotification(name, args);
}
void ControllerBase::AddObserver(const std::string& name, NotifierParamsObject callback) const {
  CoreMgr().AddObserver(name, std::move(callback));
}
void ControllerBase::RemoveObserver(const std::string& name, const NotifierParamsObject& callback) const {
  if (Core::HasInstance()) CoreMgr().RemoveObserver(name, callback);
}
bool ControllerBase::ObserverExist(const std::string& name, const NotifierParamsObject& callback) const {
  return CoreMgr().notificationCore->ObserverExist(name, callback);
}

ControllerBase* ControllerManager::registerAs(const std::string& name, ControllerBase& controller) {
  return controllers_.try_emplace(name, controller).first->second;
}

ControllerBase* ControllerManager::GetController(const std::string& name) const {
  auto found = controllers_.find(name);
  return found == controllers_.end() ? nullptr : found->second.Get();
}

void ControllerManager::RemoveController(const std::string& name) {
  if (ControllerBase* controller = GetController(name)) controllerRoot_->Remove(*controller);
  controllers_.erase(name);
}

ControllerBase& ControllerManager::find(const std::string& name) {
  if (ControllerBase* controller = GetController(name)) return *controller;
  const ComponentType* type = ComponentType::Find(name);
  auto made = type ? type->Make() : nullptr;
  if (!dynamic_cast<ControllerBase*>(made.get())) throw std::invalid_argument("no controller " + name);
  auto& controller = static_cast<ControllerBase&>(controllerRoot_->Add(std::move(made)));
  if (controller.cache) registerAs(name, controller);
  return controller;
}

AnyValue ControllerManager::ExecuteCommand(const std::string& name, const std::string& command,
                                           const Args& args) {
  return find(name).ExecuteCommand(command, args);
}

Task<AnyValue> ControllerManager::ExecuteCommandAsync(std::string name, std::string command, Args args) {
  co_return co_await find(name).ExecuteCommandAsync(std::move(command), std::move(args));
}

void ControllerManager::Reset() {
  Debugger::Log("清除Ctrl缓存");
  for (auto& [name, controller] : controllers_)
    if (controller && !controller->cache) controller->Reset();
}

void ControllerManager::Dispose() {
  if (controllerRoot_) controllerRoot_->Destroy();
  controllers_.clear();
}

}  // namespace citywalk
