#include "app/shop/owned/self_guide_tour_record_item.hpp"

#include "app/lines/choosing/choose_wharf_gui.hpp"
#include "app/lines/choosing/line_on_map.hpp"
#include "app/lines/choosing/turn_map_to_line.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/feedback/touch_mask.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideTourRecordItem);

namespace {
constexpr int kExpired = 3;
}

void SelfGuideTourRecordItem::OnCreate() {
  auto wire = [this](const Ref<Node>& button, Callback<> action) { OnTap(*this, *button, action, "Click"); };
  wire(detailBtnGo, {this, &SelfGuideTourRecordItem::openContents});
  wire(openGo, {this, &SelfGuideTourRecordItem::onClickRoute});
  wire(closeGo, {this, [this] { helper_->CheckCloseLineState(true); }});
  wire(resetBtn, {this, [this] { helper_->ResetLine(true, record_->max_player_num > 1); }});
  // It may be closed from elsewhere.
  Core::Instance->AddObserver(NotificationName::Line_CloseNotice,
                              {this, [this](const Args&) { showButtons(); }});
}

void SelfGuideTourRecordItem::SetData(const SharedRecord& record, Scope& filling) {
  record_ = record;
  if (helper_)
    helper_->RefreshUserLineId(record->user_line_id);
  else
    helper_.emplace(Callback<>(this, &SelfGuideTourRecordItem::switchLine),
                    Callback<>(this, &SelfGuideTourRecordItem::closeLine), record->user_line_id);
  helper_->Row = node();
  bool expired = record->status == kExpired;
  tourName->SetText(record->travel_package_name);
  bool told = record->min_player_num == 1 || record->min_player_num == 3;
  players->node().Parent()->SetActive(told);
  players->SetText(fmt::format("{} 人", record->min_player_num));
  auto day = [](auto& date) { return date ? DateUtils::Text(*date) : std::string(); };
  std::string from = day(record->start_time), to = day(record->end_time);
  if (expired) from = "<color=red>" + from, to += "</color>";
  timeText->SetText(fmt::format(GeneralText::Package_EffectiveTimeFormat, from, to));
  Get<SelfGuideTourRecordContentView>()->Show(record, filling);
  showButtons();
}

void SelfGuideTourRecordItem::showButtons() {
  if (!record_) return;
  bool expired = record_->status == kExpired;
  record_->isTop = LineService::Instance->IsLineChoose(record_->user_line_id);
  overdue->SetActive(expired);
  openGo->SetActive(!expired && !record_->isTop);
  closeGo->SetActive(!expired && record_->isTop);
  resetBtn->SetActive(!expired);
}

// Its line

// One that the visitor has put together begins where its way is shortest.
void SelfGuideTourRecordItem::onClickRoute() {
  bool own = SettingService::Instance->IsOwnLine(record_->user_line_id);
  bool onMap = LBSService::Instance->SelfCityScenic(record_->scenic_id);
  ExplainLineOnSite(onMap, record_->start_point_info && !own ? record_->start_point_info->name : "",
                    {this, &SelfGuideTourRecordItem::openOrSwitchLine});
}

void SelfGuideTourRecordItem::openOrSwitchLine() {
  helper_->CheckLineState(LineService::Instance->HaveRouteLine());
}

// As in the list of lines, one that the visitor has put together goes on.
void SelfGuideTourRecordItem::switchLine() {
  if (SettingService::Instance->IsOwnLine(record_->user_line_id)) return void(goOn());
  const UserPackageItem* service = record_->UnUseMemberItem();
  GuiManager::Instance->Open<ChooseWharfGui>({*record_, service ? service->user_package_item_id : 0});
}

Task<> SelfGuideTourRecordItem::goOn() {
  TouchMask mask;
  SharedRecord record = record_;
  auto& areas = *LBSService::Instance;
  bool there = areas.SelfCityScenic(record->scenic_id) ||
               co_await areas.SetCityScenic(record->city, record->scenic_id, {}, Routines());
  if (there) GoOnWithLine(record->user_line_id);
}

void SelfGuideTourRecordItem::closeLine() {
  TakeLineFromMap();
  showButtons();
}

void SelfGuideTourRecordItem::openContents() {
  GuiManager::Instance->Open("PackageImageTextGui", {record_->parent_id, false, record_->travel_package_id});
}

}  // namespace citywalk
