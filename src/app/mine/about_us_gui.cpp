#include "app/mine/about_us_gui.hpp"

#include "framework/text/general_text.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"
#include "net/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(AboutUsGui);

void AboutUsGui::Init() {
  BaseGui::Init();
  edition->SetText("V" + VersionService::GetVersion());
  OnClick("AppText", [] { host().Device.Browse(GeneralText::AboutusURL()); });
}

}  // namespace citywalk
