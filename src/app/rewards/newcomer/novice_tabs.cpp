#include "app/rewards/newcomer/novice_tabs.hpp"

#include "app/mine/share/third_share_gui.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"
#include "host/tasks/waits.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceCouponItem);
HOST_COMPONENT(NoviceCoupons);
HOST_COMPONENT(NoviceMap);
HOST_COMPONENT(NoviceExperience);

void NoviceCouponItem::Show(const NoviceAwardsList& award, Scope& filling) {
  TextLineExtensions::SetTextomit(*nameText, award.name, nameLength);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, award.image, icon, cachedTextures_, 160, 160);
}

// All benefits

void NoviceTab::OnCreate() {
  OnTap(*this, *okBtn, {this, [this] {
                          if (noviceChild) click();
                        }});
  OnTap(*this, *goBtn, {this, [this] { finish(goal()); }});
  OnTap(*this, *cancelBtn, {this, [this] { showSuccess(false); }});
}

void NoviceTab::SetData(const Args& data) {
  BaseComponent::SetData(data);
  noviceChild = data.Get<SharedBenefit>(0);
  if (!noviceChild) return;
  title->SetText(noviceChild->name);
  rule->SetText(noviceChild->interpret);
  deadline->SetText(noviceChild->end_time ? fmt::format(fmt::runtime(GeneralText::NoviceTimeFoart),
                                                        DateUtils::Text(*noviceChild->end_time, "yyyy-MM-dd"))
                                          : "");
  itemList->Fill(noviceChild->awards_list, &NoviceCouponItem::Show);
  showSuccess(false);
  showButtons();
}

void NoviceTab::showButtons() {
  bool over = noviceChild->is_expired == 1, claimed = noviceChild->received == 1;
  okBtn->SetActive(!over && !claimed);
  okBtnGray->SetActive(over || claimed);
  okBtnGrayText->SetText(over ? "已过期" : "已领取");
}

void NoviceTab::finish(const char* page) {
  noviceChild->received = 1;
  showButtons();
  showSuccess(false);
  GuiManager::Instance->Close("NoviceGui");
  if (ComponentType::Find(page)) GuiManager::Instance->Open(page);
}

// Coupons

void NoviceCoupons::OnCreate() {
  NoviceTab::OnCreate();
  OnTap(*this, *okBtnGray, {this, &NoviceCoupons::claim});
}

Task<> NoviceCoupons::claim() {
  if (noviceChild->received != 1) {
    noviceChild->received = co_await NoviceService::Instance->GetNewcomerBenefitCoupon();
    showButtons();
  }
  GuiManager::Instance->Open("GetNovieCouponGui");
}

// One tap

void NoviceMap::click() {
  noviceChild->received = 1;
  showButtons();
  showSuccess(true);
}

// Sharing

void NoviceExperience::showButtons() {
  NoviceTab::showButtons();
  int times = SettingService::Instance->NoviceShareTimes(), wanted = noviceChild->share_num;
  okBtnText->SetText(times < wanted ? fmt::format("分享好友，领取福利 ({}/{})", times, wanted) : "立即领取");
  rule->SetText(fmt::format("分享 <color=#FE8104><size=38>{}</size></color> 人即可获得", wanted));
}

void NoviceExperience::click() {
  SettingService::Instance->NoviceShareTimes() < noviceChild->share_num ? share() : claim();
}

// Social apps tell no honest outcome, so each counts.
Task<> NoviceExperience::share() {
  auto outcome = co_await ThirdShareGui::Share(node(), {SharePlatform::WeChat, SharePlatform::QQ},
                                               ThirdShareGui::TheApp());
  if (!outcome) co_return;
  co_await Seconds(1);
  SettingService& settings = *SettingService::Instance;
  settings.SetNoviceShareTimes(settings.NoviceShareTimes() + 1);
  showButtons();
}

Task<> NoviceExperience::claim() {
  if (!co_await NoviceService::Instance->SetSmartWizard()) co_return;
  noviceChild->received = 1;
  showButtons();
  showSuccess(true);
}

}  // namespace citywalk
