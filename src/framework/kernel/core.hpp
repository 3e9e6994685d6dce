#pragma once
#include <deque>

#include "framework/kernel/controller_manager.hpp"
#include "framework/kernel/core_base.hpp"
#include "framework/kernel/core_settings.hpp"
#include "framework/kernel/http_item.hpp"
#include "framework/kernel/notification_core.hpp"
#include "framework/kernel/second_press.hpp"
#include "framework/kernel/service_manager.hpp"
#include "framework/kernel/texture_cached_item.hpp"
#include "framework/kernel/timer.hpp"
#include "host/host.hpp"

namespace citywalk {

// What the app's upper floor adds while the kernel starts.
struct StartSteps {
  std::function<void(Node& kernel)> First;          // before the screen manager exists
  std::function<void(Node& kernel)> Register;       // all services and controllers
  std::function<void(Node& kernel)> ServicesReady;  // everything that needs them
};

// The kernel: holds the build settings and the managers, starts the app and runs its frame loop. Every part
// of the app reaches controllers, notifications and services through it.
class Core : public CoreBase, public CoreSettings {
 public:
  inline static Ref<Core> Instance;
  static bool HasInstance() { return Instance; }
  inline static StartSteps Start;

  // Commands and notifications
  AnyValue SendCommand(const std::string& controller, const std::string& command, const Args& args = {});
  // The same for a controller that only exists with its pages.
  void SendCommandIfThere(const std::string& controller, const std::string& command, const Args& args = {});
  Task<AnyValue> SendCommandAsync(std::string controller, std::string command, Args args = {});
  void AddObserver(const std::string& name, NotifierParamsObject callback);
  void RemoveObserver(const std::string& name, const NotifierParamsObject& callback);
  void PostNotification(const std::string& name, const Args& args = {});

  // Controllers and services
  template <class T>
  T* AddController(const std::string& name) {
    return controllerManager->AddController<T>(name);
  }
  template <class T>
  T* GetController(const std::string& name) {
    return controllerManager->GetController<T>(name);
  }
  void RemoveController(const std::string& name) { controllerManager->RemoveController(name); }
  void ResetCtrl() { controllerManager->Reset(); }
  template <class T>
  T& AddService() {
    return serviceManager->AddService<T>();
  }

  void AppQuit();                                       // one press of the back key
  static std::string MonitUrl(const std::string& url);  // a developer's stored reply, or nothing

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  int IMapState = 0;  // 1: the rotated test map
  FIELDS(Core, Component, IMapState)
  std::unique_ptr<NotificationCore> notificationCore;
  std::unique_ptr<ControllerManager> controllerManager;
  std::unique_ptr<ServiceManager> serviceManager;
  // Both may grow while the kernel goes through them.
  //   Core::Instance->timerList.push_back({0.5f, {this, &MyGui::fill}});
  std::deque<TimerAction> timerList;
  std::deque<HttpItemAction> httpItemActionList;
  TextureCachedItems textureCachedItems;
  bool wNetTip = false;  // the network-error panel is up and requests wait for it

  // Where a flow came from
  int IRouteState = 0, MapCtrlExploreId = 0, AlertState = 0;

 private:
  Task<> loader();
  void runTimers(float seconds);
  void completeRequests();
  void expireTextures(float seconds);
  void sweepTestMap(float seconds);

  SecondPress secondPress_;
};

}  // namespace citywalk
