#include "framework/kernel/core.hpp"

#include <fstream>

#include "assets/asset_bundle_manager.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/utils/utils.hpp"
#include "host/base/log.hpp"
#include "host/device/device.hpp"
#include "host/input/input.hpp"
#include "host/stage/scene.hpp"

namespace citywalk {
HOST_COMPONENT(Core);

void Core::OnCreate() {
  if (Instance) return;  // the first kernel stays
  Instance = this;
  KeepAcrossScenes(node());
  serviceManager = std::make_unique<ServiceManager>(node());
  notificationCore = std::make_unique<NotificationCore>();
  controllerManager = std::make_unique<ControllerManager>(node());
  loader();
}

void Core::OnDestroy() {
  if (Instance == this) Instance = nullptr;
}

Task<> Core::loader() {
  if (Start.First) Start.First(node());
  node().GetOrAdd<GuiManager>();
  if (Start.Register) Start.Register(node());
  co_await serviceManager->Startup(Tasks());
  if (IMapState == 1) AssetBundleManager::GetInstance().Initialize();
  if (Start.ServicesReady) Start.ServicesReady(node());
}

void Core::OnUpdate() {
  if (Instance != this) return;
  runTimers(host().Clock.Step());
  completeRequests();
  expireTextures(host().Clock.Step());
  if (ReMapUseTest) sweepTestMap(host().Clock.Step());
}

// By index over the live list: an action added meanwhile is reached in the same round.
void Core::runTimers(float seconds) {
  for (size_t i = 0; i < timerList.size(); ++i) {
    TimerAction& timer = timerList[i];
    timer.t -= seconds;
    if (timer.t >= 0) continue;
    Guard("timed action", [&] { timer.action(); });
    if (timer.isInternal) timer.t = timer.T;
  }
  std::erase_if(timerList, [](auto& timer) { return timer.t < 0 || timer.action.Expired(); });
}

namespace {

bool Ended(HttpItem& item) {
  if (item.www.Running()) return false;
  if (item.www.Done() && item.www.Value().Ok() && item.Data.Empty())
    Guard("answer of a group", [&] { item.actionDecode(item.www.Value().Body, item); });
  return true;
}

}  // namespace

void Core::completeRequests() {
  for (size_t i = 0; i < httpItemActionList.size(); ++i) {
    auto items = std::exchange(httpItemActionList[i].httpItemList, {});  // an answer may add to its group
    bool done = true;
    for (HttpItem& item : items) done &= Ended(item);
    HttpItemAction& group = httpItemActionList[i];
    group.allDone = done && group.httpItemList.empty();
    std::ranges::move(group.httpItemList, std::back_inserter(items));
    group.httpItemList = std::move(items);
    if (!group.allDone) continue;
    for (HttpItem& item : group.httpItemList) item.www = {};
    Guard("group of requests", [&] { group.action(); });
  }
  std::erase_if(httpItemActionList, [](auto& group) { return group.allDone; });
}

void Core::expireTextures(float seconds) {
  for (auto each = textureCachedItems.begin(); each != textureCachedItems.end();) {
    auto& [name, item] = *each;
    bool over = item.state == TextureCachedItem::State::Released && (item.time -= seconds) < 0;
    if (over && DebugTexture) Debugger::Log("{} leaves the texture cache", name);
    each = over ? textureCachedItems.erase(each) : std::next(each);
  }
}

void Core::sweepTestMap(float seconds) {
  if ((RemoveMemMapTime += seconds) > 60) Utils::ResourcesUnloadUnusedAssets();
}

void Core::AppQuit() {
  if (secondPress_()) return host().Device.MoveToBackground();
  TipManager::Tell("再按一次退出程序", 2);
}

std::string Core::MonitUrl(const std::string& url) {
  std::string name = url.substr(std::min(url.rfind('/'), url.size()));
  for (size_t at; (at = name.find('?')) != name.npos;) name.replace(at, 1, "__");
  for (const char* kind : {"_new_sort.json", "_old_sort.json"})
    if (std::ifstream file("MoniData" + name + kind); file)
      return {std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>()};
  return "";
}

AnyValue Core::SendCommand(const std::string& controller, const std::string& command, const Args& args) {
  if (DebugMsg) Debugger::Log("{} {} {:.3f}", controller, command, host().Clock.Now());
  return controllerManager->ExecuteCommand(controller, command, args);
}

void Core::SendCommandIfThere(const std::string& controller, const std::string& command, const Args& args) {
  if (controllerManager->GetController(controller)) SendCommand(controller, command, args);
}

Task<AnyValue> Core::SendCommandAsync(std::string controller, std::string command, Args args) {
  co_return co_await controllerManager->ExecuteCommandAsync(std::move(controller), std::move(command),
                                                            std::move(args));
}

void Core::AddObserver(const std::string& name, NotifierParamsObject callback) {
  if (notificationCore) notificationCore->AddObserver(name, std::move(callback));
}
void Core::RemoveObserver(const std::string& name, const NotifierParamsObject& callback) {
  if (notificationCore) notificationCore->RemoveObserver(name, callback);
}
void Core::PostNotification(const std::string& name, const Args& args) {
  if (DebugMsg) Debugger::Log("{}", name);
  if (notificationCore) notificationCore->PostNotification(name, args);
}

}  // namespace citywalk
