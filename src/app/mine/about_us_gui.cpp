#include "app/mine/about_us_gui.hpp"

#include "app/shell/version_service.hpp"
#include "framework/general_text.hpp"
#include "framework/gui_header.hpp"
#include "host/device.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(AboutUsGui);

void AboutUsGui::Init() {
  BaseGui::Init();
  AddInitTask(GuiHeader::Create(*this, "关于我们"));
  edition->SetText("V" + VersionService::GetVersion());
  OnClick("AppText", [] { host().Device.Browse(GeneralText::AboutusURL()); });
}

}  // namespace citywalk
