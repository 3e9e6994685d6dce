#include "app/ar/explore/gui_service.hpp"

#include "app/ar/explore/base_ar_scan_gui.hpp"
#include "framework/device/camera_helper.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(GuiService);

namespace {

constexpr const char* kGuide = "GuideGui";
constexpr const char* kArrival = "ArriveRemindGui";  // ends with the scan's beginning
constexpr const char* kExploration = "ExploreARGui";

std::vector<BaseGui*> OtherScreens(std::initializer_list<std::string_view> except) {
  auto screens = GuiManager::Instance->GetAllLoadedGui();
  std::erase_if(screens, [&](BaseGui* screen) {
    return dynamic_cast<BaseArScanGui*>(screen) || std::ranges::count(except, screen->node().Name());
  });
  return screens;
}

}  // namespace

void GuiService::Setup() {
  Core::Instance->AddObserver(NotificationName::EnterArScanMode, {this, &GuiService::enterScan});
  Core::Instance->AddObserver(NotificationName::ExitArScanMode, {this, &GuiService::exitScan});
}

void GuiService::enterScan() {
  for (BaseGui* screen : OtherScreens({kGuide, kArrival})) screen->Hide();
  GuiManager::Instance->Close(kArrival);
  CameraHelper::ClearUi(Camera::ClearFlags::Depth);
}

void GuiService::exitScan() {
  for (BaseGui* screen : OtherScreens({kArrival})) screen->Show();
  if (auto* exploration = dynamic_cast<BaseArScanGui*>(GuiManager::Instance->GetGui(kExploration)))
    exploration->OnClose();
  CameraHelper::ClearUi(Camera::ClearFlags::SolidColor);
}

}  // namespace citywalk
