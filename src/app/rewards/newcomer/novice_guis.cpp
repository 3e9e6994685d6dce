#include "app/rewards/newcomer/novice_guis.hpp"

#include "app/account/user_service.hpp"
#include "app/common/version_service.hpp"
#include "app/rewards/newcomer/novice_tabs.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceGuideGui);
HOST_COMPONENT(NoviceGui);
HOST_COMPONENT(GetNovieCouponGui);

namespace {

// Who has just logged in and hasn't seen how the app works is shown a package next.
void Leave(BaseGui* page) {
  bool newcomer =
      !SettingService::Instance->IsGuideComplete(GuideType::Hint) && UserService::Instance->LoginNow;
  if (newcomer && VersionService::IOSFuncEnable && ComponentType::Find("PackageGuideGui"))
    GuiManager::Instance->Open("PackageGuideGui");
  GuiManager::Instance->Close(page);
}

}  // namespace

void NoviceGuideGui::Init() {
  BaseGui::Init();
  OnClick("Img",
          {this,
           [this] {
             GuiManager::Instance->Open<NoviceGui>();
             GuiManager::Instance->Close(this);
           }},
          "exit");
  OnClick("Close", {this, [this] { Leave(this); }});
}

Task<> NoviceGuideGui::OnInitDataStart(Scope& opening) {
  auto benefits = co_await NoviceService::Instance->GetNoviceDatas();
  if (benefits) co_await Texture2DCacheTools::DrawImage(opening, benefits->poster, img, cachedTextures_, 750);
  co_await BaseGui::OnInitDataStart(opening);
}

void NoviceGui::Init() {
  BaseGui::Init();
  Header->DoClose = false;
  Header->BackHandle = {this, [this] { Leave(this); }};
  toggleGroup->OnClick = {this, &NoviceGui::show};
}

// Only those that the layout knows how to show
Task<> NoviceGui::OnInitDataStart(Scope& opening) {
  auto data = co_await NoviceService::Instance->GetNoviceDatas();
  benefits_ = data ? std::move(data->child) : std::vector<SharedBenefit>();
  std::erase_if(benefits_, [this](auto& benefit) { return !benefit || !frameOf(benefit); });
  toggleGroup->Fill(benefits_, [](const SharedBenefit& benefit) { return benefit->name; });
  for (auto& frame : frames->Children()) frame->SetActive(false);
  nothing->SetActive(benefits_.empty());
  if (!benefits_.empty()) toggleGroup->Choose(0);
  co_await BaseGui::OnInitDataStart(opening);
}

citywalk::Node* NoviceGui::frameOf(const SharedBenefit& benefit) const {
  return frames->Find(fmt::format("Frame{}", benefit->activity_type));
}

void NoviceGui::show(int tab) {
  citywalk::Node* chosen = frameOf(benefits_.at(tab));
  for (auto& frame : frames->Children()) frame->SetActive(&*frame == chosen);
  chosen->Get<NoviceTab>()->SetData({benefits_[tab]});
}

void GetNovieCouponGui::Init() {
  BaseGui::Init();
  OnClick("OkBtn", [] { GuiManager::Instance->Open("AllAwardGui"); });
  OnClick("Close", {this, [this] { GuiManager::Instance->Close(this); }});
}

Task<> GetNovieCouponGui::OnInitDataStart(Scope& opening) {
  auto pack = co_await NoviceService::Instance->GetNewcomerBenefitCouponList();
  if (pack) content->Fill(pack->awards_list, &NoviceCouponItem::Show);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
