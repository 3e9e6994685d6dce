#include "app/ar/base_ar_scan_gui.hpp"

#include "framework/bus_names.hpp"

namespace citywalk {

void BaseArScanGui::Open() {
  BaseGui::Open();
  PostNotification(NotificationName::EnterArScanMode);
}

}  // namespace citywalk
