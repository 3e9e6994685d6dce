#include "app/ar/base_ar_scan_gui.hpp"

#include "framework/bus_names.hpp"
#include "framework/gui_manager.hpp"

namespace citywalk {

void BaseArScanGui::Open() {
  BaseGui::Open();
  PostNotification(NotificationName::EnterArScanMode);
}

void BaseArScanGui::OnClose() { GuiManager::Instance->Close(this); }

}  // namespace citywalk
