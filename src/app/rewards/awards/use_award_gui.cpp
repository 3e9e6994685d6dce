#include "app/rewards/awards/use_award_gui.hpp"

#include <charconv>

#include "app/common/common_service.hpp"
#include "app/map/download/asset_bundle_load_ctrl.hpp"
#include "app/rewards/awards/award_item.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(UseAwardGui);

void UseAwardGui::Init() {
  BaseGui::Init();
  OnClick("SendBtn01", {this, [this] { sureView->Open(); }});
  OnClick("SendBtn02", {this, &UseAwardGui::send});
  OnClick("Location", {this, [this] { locate(Opening()); }});
  OnClick("ExplainBtn", {this, [this] { explainView->Open(coupon_.desc); }});
}

void UseAwardGui::SetArgs() {
  award_ = args.Need<AwardDto>(0);
  name->SetText(award_.name);
  code->SetText(award_.volume_code);
  effectiveTime->SetText(AwardItem::TimeText(award_));
  hint->SetText(fmt::format(
      "请在现场工作人员的配合下使用<color=#FFBA27>{}</color>，<color=#555555><b>自行兑奖无效</b></"
      "color>，兑奖后该奖励将立即失效！",
      award_.name));
  sendBtn01->SetActive(!award_.is_use);
  used->SetActive(award_.is_use);
}

Task<> UseAwardGui::OnInitDataStart(Scope& opening) {
  auto details = co_await CommonService::Instance->GetCoupon(award_.award_id);
  coupon->SetActive(details.has_value());
  coupon_ = details.value_or(CouponDto());
  show();
  co_await BaseGui::OnInitDataStart(opening);
}

void UseAwardGui::show() {
  availableTime->SetText(coupon_.available_time);
  address->SetText(coupon_.redeem_address);
  notice->SetText(coupon_.notice);
  bool reachable = LBSService::Instance->SelfCityScenic(coupon_.scenic_id) || city() > 0;
  location->SetActive(coupon_.public_place_id != 0 && reachable);
  explainBtn->SetActive(!coupon_.desc.empty());
}

// The map of another area has to come first.
Task<> UseAwardGui::locate(Scope& opening) {
  LBSService& areas = *LBSService::Instance;
  if (!areas.SelfCityScenic(coupon_.scenic_id)) {
    BusyHold busy({0});
    if (!co_await areas.SetCityScenic(city(), coupon_.scenic_id, {}, opening)) co_return;
    LeaveLine();
  }
  SendCommand(CtrlName::MainCtrl, CmdName::Main_ReadyToRefreshSearch);  // the header names it
  ClickPoi(PointType::PublicPlace, coupon_.public_place_id);
}

int UseAwardGui::city() const {
  int code = 0;
  std::from_chars(coupon_.city.data(), coupon_.city.data() + coupon_.city.size(), code);
  return code;
}

void UseAwardGui::send() {
  SendCommand(CtrlName::AwardCtrl, CmdName::Award_Use, {award_.id});
  GuiManager::Instance->Close(this);
}

void UseAwardGui::OnDisappearStart() {
  sureView->node().SetActive(false);
  explainView->node().SetActive(false);
}

}  // namespace citywalk
