#include "app/shop/companies/other_package_gui.hpp"

#include "app/account/user_service.hpp"
#include "app/shop/detail/package_comment_item.hpp"
#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"
#include "ui/lists/page_table_view.hpp"

namespace citywalk {
HOST_COMPONENT(TourPackageComment);
HOST_COMPONENT(OtherPackageGui);

Task<> OtherPackageController::GetBusinessPackage() {
  Data = nullptr;
  Data = co_await SelfGuideTourService::Instance->GetOtherPackageTour(true);
}

Task<std::optional<std::vector<PackageCommentDto>>> OtherPackageController::GetComments(int curPage,
                                                                                        int maxNum) {
  if (!Data) co_return std::nullopt;
  co_return co_await UserService::Instance->GetPackageComments(std::to_string(Data->id), curPage, maxNum);
}

void TourPackageComment::Load(OtherPackageController& controller) {
  auto fetch = [from = Ref<OtherPackageController>(controller)](int page, int limit) {
    return from->GetComments(page, limit);
  };
  Get<PageTableView>()->Show(fetch, &PackageCommentItem::SetData);
}

void OtherPackageGui::Init() {
  BaseGui::Init();
  OnClick("PhoneBtn", [] { TipManager::Instance->ShowMessagePanel(); });
  OnClick("BuyBtn", [] { GuiManager::Instance->Open("BusinessRequireGui"); });
  mainView->onValueChanged.Add(this, &OtherPackageGui::showHeader);
}

Task<> OtherPackageGui::OnInitDataStart(Scope& opening) {
  bool company = args.Get<PackageType>(0) == PackageType::Company;
  companyText->SetActive(company);
  buyMoney->node().SetActive(!company);
  buyBtnText->SetText(company ? "提交需求" : "立即购买");
  if (args.Count() > 1)
    controller_.Data = args.Get<std::shared_ptr<OtherPackageDto>>(1);
  else
    co_await controller_.GetBusinessPackage();
  draw(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

void OtherPackageGui::draw(Scope& opening) {
  auto package = controller_.Data ? *controller_.Data : OtherPackageDto();
  bool known = controller_.Data != nullptr;
  empty->SetActive(!known);
  onlyProduct->SetActive(known && package.type == PackageType::Company);
  buyMoney->SetText(known ? fmt::format("¥{:.7g}", package.price) : "");
  oldMoney->SetText(
      package.market_price.empty() ? "" : fmt::format(GeneralText::PriceFormat, package.market_price));
  Texture2DCacheTools::CleanTexture(pictures_);
  introduceImage->node().SetActive(!package.image.empty());
  Texture2DCacheTools::DrawImage(opening, package.image, introduceImage, pictures_, 750);
  contentImage->Show(package.desc.empty() ? std::vector<std::string>() : std::vector{package.desc});
  mainView->content->SetAnchoredPosition({0, 0});
  showHeader();
}

void OtherPackageGui::showHeader() {
  if (controller_.Data) return Header->ShowOver(*mainView, Heading);
  Header->SetIsTransparentBackground(false);
  Header->SetTitle(Heading);
  Header->SetBackType(GuiHeader::BackType::Normal);
}

}  // namespace citywalk
