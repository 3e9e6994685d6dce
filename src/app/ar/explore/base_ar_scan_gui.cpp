#include "app/ar/explore/base_ar_scan_gui.hpp"

#include "app/ar/camera/ar_session_init.hpp"
#include "framework/device/camera_helper.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(ARScanGui);
HOST_COMPONENT(HideWhenEnterArScanMode);

void BaseArScanGui::Init() {
  BaseGui::Init();
  EndsByItself = true;
  CameraHelper::Instance->ArCamera->node().SetActive(true);
}

void BaseArScanGui::Open() {
  scanning_ = true;
  PostNotification(NotificationName::EnterArScanMode);
  BaseGui::Open();
}

// One that closes by itself, because its data can't be had, gives the others back their place.
void BaseArScanGui::Close() {
  BaseGui::Close();
  if (std::exchange(scanning_, false)) PostNotification(NotificationName::ExitArScanMode);
}

void BaseArScanGui::OnClose() {
  scanning_ = false;
  GuiManager::Instance->Close(this);
}

void ARScanGui::Init() {
  BaseArScanGui::Init();
  for (const char* way_out : {"Back", "ScanGuide"})
    OnClick(way_out, {this, [this] { GuiManager::Instance->Close(this); }});
}

void ARScanGui::OnAppearStart() { ArSessionInit::Instance->EnableAr(); }
void ARScanGui::OnDisappearStart() { ArSessionInit::Instance->DisableAr(); }

void HideWhenEnterArScanMode::OnCreate() {
  auto show = [this](bool shown) {
    return NotifierParamsObject{this, [this, shown](const Args&) { node().SetActive(shown); }};
  };
  Core::Instance->AddObserver(NotificationName::EnterArScanMode, show(false));
  Core::Instance->AddObserver(NotificationName::ExitArScanMode, show(true));
}

}  // namespace citywalk
