/*
 * Adds helper components to its own node and sets up the shared managers when it is created.
 */
#include "app/shell/root_manager.hpp"

#include "app/shell/socket_helper.hpp"
#include "framework/audio_manager.hpp"
#include "framework/crash_report_mgr.hpp"
#include "framework/filter_help.hpp"
#include "framework/purchase_manager.hpp"
#include "framework/report_manager.hpp"
#include "framework/timer_manager.hpp"

namespace citywalk {
HOST_COMPONENT(RootManager);

void RootManager::OnCreate() {
  Instance = this;
  // GetOrAdd reuses a component that is already on the node, so none of the three is doubled.
  node().GetOrAdd<FilterHelp>();
  node().GetOrAdd<SocketHelper>();
  node().GetOrAdd<CrashReportMgr>();
  AudioManager::InitInstance();
  TimerManager::InitInstance();
  PurchaseManager::InitInstance();
  ReportManager::InitInstance();
  ReportManager::errorReport = true;
}

}  // namespace citywalk
