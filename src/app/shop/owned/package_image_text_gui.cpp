#include "app/shop/owned/package_image_text_gui.hpp"

#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"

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

Task<> PackageImageTextGui::OnInitDataStart(Scope& opening) {
  view->Clear();
  if (!co_await SelfGuidePackageCtrl::Instance->LoadImageText(args.Need<int>(0)))
    throw std::runtime_error("the package's contents can't be had");
  co_await BaseGui::OnInitDataStart(opening);
}

void PackageImageTextGui::refresh(const Args& loaded) {
  if (!node().ActiveSelf()) return;
  auto variants = loaded.Get<std::vector<SharedMiddlePackage>>(0);
  if (args.Get<bool>(1)) return view->SetData(variants);
  for (auto& variant : variants)
    if (variant->id == args.Get<int>(2)) return view->ShowOnly(variant);
}

}  // namespace citywalk
