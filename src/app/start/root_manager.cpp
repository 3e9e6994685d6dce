#include "app/start/root_manager.hpp"

#include "app/channel/socket_helper.hpp"
#include "app/map/location/input_manager.hpp"
#include "app/map/location/location_manager.hpp"
#include "app/rewards/coins/activity_manager.hpp"
#include "framework/developer/crash_report_mgr.hpp"
#include "framework/developer/report_manager.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/device/purchase_manager.hpp"
#include "framework/kernel/timer_manager.hpp"
#include "framework/text/filter_help.hpp"

namespace citywalk {
HOST_COMPONENT(RootManager);

void RootManager::OnCreate() {
  Instance = this;
  node().GetOrAdd<FilterHelp>();
  node().GetOrAdd<SocketHelper>();
  node().GetOrAdd<CrashReportMgr>();
  AudioManager::InitInstance();
  TimerManager::InitInstance();
  PurchaseManager::InitInstance();
  ReportManager::InitInstance();
  InputManager::InitInstance();
  LocationManager::InitInstance();
  ActivityManager::InitInstance();
  ReportManager::errorReport = true;
}

}  // namespace citywalk
