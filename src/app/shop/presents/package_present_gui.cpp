#include "app/shop/presents/package_present_gui.hpp"

#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuidePresentItem);
HOST_COMPONENT(PackagePresentGui);
HOST_COMPONENT(InterpretRightGui);

void SelfGuidePresentItem::OnCreate() {
  OnTap(*this, *sendBtnGo, {this, [this] { OnClickAction(); }});
}

void SelfGuidePresentItem::Show(const std::string& name, bool used, Callback<> send) {
  NamText->SetText(name);
  useStatusGo->SetActive(used);
  sendBtnGo->SetActive(!used);
  OnClickAction = std::move(send);
}

// The codes of an item

void PackagePresentGui::Init() {
  BaseGui::Init();
  OnClick("SendBtn", {this, [this] { explain(true); }});
  OnClick("CloseBtn", {this, &PackagePresentGui::close});
}

void PackagePresentGui::SetArgs() {
  received_ = args.Get<int>(3) != 0;
  title->SetText(args.Get<std::string>(1));
  if (sheet_) sheet_->node().Destroy();
  explain(false);
}

Task<> PackagePresentGui::OnInitDataStart(Scope& opening) {
  auto& ctrl = *SelfGuidePackageCtrl::Instance;
  view->SetActive(!received_);
  if (!received_) {
    co_await ctrl.GetCodeDetails(args.Need<int>(0));
    showCodes();
    co_return co_await BaseGui::OnInitDataStart(opening);
  }
  auto code = co_await ctrl.GetPackageCode(args.Need<int>(0));
  if (!code || code->exchange_code.empty()) {
    TipManager::Instance->Toast("暂时没有可以送出的兑换码");
    co_return GuiManager::Instance->Close(this);
  }
  co_await BaseGui::OnInitDataStart(opening);
  share(opening, code->exchange_code);
}

void PackagePresentGui::showCodes() {
  auto& codes = SelfGuidePackageCtrl::Instance->Codes;
  presents->Fill(codes, [this](const PackageCodeDetails& code, Node& row) {
    row.Get<SelfGuidePresentItem>()->Show(title->Text(), code.is_use,
                                          {this, [this, code] { share(Opening(), code.code); }});
  });
  empty->Show(codes);
}

// The card is as high as its codes; those that are too many scroll.
void PackagePresentGui::OnLayout() {
  constexpr float kHighest = 880;
  Node &codes = presents->node(), &card = *middleView->Parent();
  float around = card.Size().y - codes.Parent()->Size().y;
  float shown = empty->Shown() ? empty->node().Size().y : codes.Size().y;
  card.SetHeight(sendView->ActiveSelf() ? kHighest : std::min(shown + around, kHighest));
}

void PackagePresentGui::explain(bool open) {
  for (auto& part : {sendView, Ref<Node>(sendTitle->node())}) part->SetActive(open);
  for (auto& part : {middleView, Ref<Node>(title->node())}) part->SetActive(!open);
}

void PackagePresentGui::close() {
  if (sendView->ActiveSelf()) return explain(false);
  GuiManager::Instance->Close(this);
}

// To a friend

Task<> PackagePresentGui::share(Scope& opening, std::string code) {
  sheet_ = co_await GuiManager::Instance->CreateUINode<ThirdShareGui>(&node());
  if (!sheet_) co_return;
  sheet_->shareSuccess = {this, &PackagePresentGui::shared};
  sheet_->shareFail = sheet_->shareCancel = sheet_->shareCancelClick = {this, &PackagePresentGui::ended};
  std::string page = GeneralText::DownloadURL(), package = title->Text();
  if (received_)
    sheet_->OfferText(fmt::format(GeneralText::ShareTitle2, package),
                      fmt::format(GeneralText::ServerShareText11, page, code),
                      fmt::format(GeneralText::ServerShareText21, code));
  else
    sheet_->OfferText(fmt::format(GeneralText::ShareTitle1, package),
                      fmt::format(GeneralText::ServerShareText1, page, code),
                      fmt::format(GeneralText::ServerShareText2, code));
}

void PackagePresentGui::shared() {
  TipManager::Instance->Toast("分享成功");
  if (!received_)
    SettingService::Instance->SetSelfGuideRecordShare(SelfGuidePackageCtrl::Instance->UserPackageItemId);
  ended();
}

void PackagePresentGui::ended() {
  if (received_) GuiManager::Instance->Close(this);
}

// One code

Task<> InterpretRightGui::OnInitDataStart(Scope& opening) {
  if (sheet_) sheet_->node().DestroyNow();
  sheet_ = co_await GuiManager::Instance->CreateUINode<ThirdShareGui>(&node());
  if (!sheet_) co_return GuiManager::Instance->Close(this);
  sheet_->shareSuccess = {this, &InterpretRightGui::shared};
  sheet_->shareFail = sheet_->shareCancel =
      sheet_->shareCancelClick = {this, [this] { GuiManager::Instance->Close(this); }};
  auto code = args.Need<std::string>(0);
  sheet_->OfferText(fmt::format(GeneralText::ShareTitle1, ""),
                    fmt::format(GeneralText::ServerShareText1, GeneralText::DownloadURL(), code),
                    fmt::format(GeneralText::ServerShareText2, code));
  co_await BaseGui::OnInitDataStart(opening);
}

void InterpretRightGui::shared() {
  TipManager::Instance->Toast("发送成功");
  SettingService::Instance->SetSelfGuideRecordShare(args.Need<int>(1));
  GuiManager::Instance->Close(this);
}

}  // namespace citywalk
