#include "app/shop/owned/package_image_text_gui.hpp"

#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(PackageImageTextGui);

void PackageImageTextGui::Init() {
  BaseGui::Init();
  AddObserver(NotificationName::Package_RefreshImageText, {this, &PackageImageTextGui::refresh});
  view->OnChange = {this, [this] {
                      scroll->StopMovement();
                      scroll->content->SetAnchoredPosition({0, 0});
                    }};
}

void PackageImageTextGui::SetArgs() {
  view->Clear();
  SendCommand(CtrlName::SelfGuidePackageCtrl, CmdName::Package_LoadImageText, {args.Need<int>(0)});
}

void PackageImageTextGui::refresh(const Args& loaded) {
  if (!node().ActiveSelf()) return;
  auto variants = loaded.Get<std::vector<SharedMiddlePackage>>(0);
  if (args.Get<bool>(1)) return view->SetData(variants);
  for (auto& variant : variants)
    if (variant->id == args.Get<int>(2)) return view->ShowOnly(variant);
}

}  // namespace citywalk
