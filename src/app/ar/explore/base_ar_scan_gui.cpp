#include "app/ar/explore/base_ar_scan_gui.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {

void BaseArScanGui::Open() {
  BaseGui::Open();
  PostNotification(NotificationName::EnterArScanMode);
}

void BaseArScanGui::OnClose() { GuiManager::Instance->Close(this); }

}  // namespace citywalk
