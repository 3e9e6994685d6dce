#include "app/shop/owned/package_code_gui.hpp"

#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/utils/qr_code_helper.hpp"

namespace citywalk {
HOST_COMPONENT(PackageCodeGui);

void PackageCodeGui::Init() {
  BaseGui::Init();
  OnClick("CloseBtn", {this, [this] { GuiManager::Instance->Close(this); }});
}

Task<> PackageCodeGui::OnInitDataStart(Scope& opening) {
  constexpr int kSize = 349;
  auto codes = co_await SelfGuideTourService::Instance->GetCodeDetails(args.Need<int>(0));
  std::string code = codes && !codes->empty() ? codes->front().code : "";
  codeText->SetText(!codes ? "没有加载出来，请稍后再试" : code.empty() ? "暂时没有可用的兑换码" : code);
  codeImage->overridePicture = code.empty() ? nullptr : QrCodeHelper::GenerateQRCode(code, kSize, kSize);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
