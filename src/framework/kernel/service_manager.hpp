#pragma once
#include "framework/kernel/service_container.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Base of the app's services. Set up once at start, in the order of registration: all SetupAsync, all Setup,
// all Loaded.
class ServiceBase : public Component {
 public:
  virtual void Setup() {}
  virtual void SetupAsync() {}
  virtual void Loaded() {}
  virtual void Dispose() {}
};
using IServiceBase = ServiceBase;

class ServiceManager {
 public:
  explicit ServiceManager(Node& kernel) : serviceRoot_(kernel.Add("ServiceManager")) {}

  static ServiceContainer& Container();

  // From here on a service is at hand as its class's Instance, for those that have one.
  template <class T>
  T& AddService() {
    T* service = serviceRoot_->Get<T>();
    if (!service) services_.emplace_back(service = &serviceRoot_->Add<T>());
    if constexpr (requires { T::Instance = service; }) T::Instance = service;
    Container().RegisterInstance<T>(service);
    return *service;
  }
  const std::vector<Ref<ServiceBase>>& Services() const { return services_; }
  Task<> Startup(Scope& scope);
  void Dispose();

 private:
  Ref<Node> serviceRoot_;
  std::vector<Ref<ServiceBase>> services_;
};

struct ServiceManagerExtensions {
  // A service by its class and, among all services, by its name.
  template <class T>
  static void RegisterService(ServiceContainer& container, T& service) {
    container.RegisterInstance<ServiceBase>(&service, service.Type().Name);
    container.RegisterInstance<T>(&service);
  }
};

// The service of this class.
template <class T>
T& Service() {
  return *ServiceManager::Container().Resolve<T>();
}

}  // namespace citywalk
