#include "app/story/dialogue/dialog_options_red_ctrl.hpp"

#include "app/story/dialogue/dialog_options_red_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(DialogOptionsRedCtrl);

namespace {

const std::vector<int>& Tips() {
  return DialogOptionsRedService::Instance->GetTipExploreIds(LineService::Instance->GetChooseUserLineId());
}
bool IsOffered(const OptionDto& option) {
  return !option.show_condition || option.show_condition->CheckCompleteCondition(true);
}

}  // namespace

void DialogOptionsRedCtrl::OnCreate() {
  Instance = this;
  AddObserver(NotificationName::SetMapLine, {this, [this](const Args&) { needUpdate_ = true; }});
  AddObserver(NotificationName::OnUpdateLineDateComplete, {this, [this](const Args&) { refresh(); }});
  for (auto* change : {NotificationName::MapUpdateItemsComplete, NotificationName::Dialog_Complete,
                       NotificationName::ExploreAr_Complete, NotificationName::ExchangeFigureComplete})
    AddObserver(change, {this, [this](const Args&) { check(); }});
  AddObserver(NotificationName::OnCompleteRedPointOption, {this, &DialogOptionsRedCtrl::seen});
}

bool DialogOptionsRedCtrl::NeedRedTip(int exploreId) const {
  return std::ranges::count(Tips(), exploreId) != 0;
}
bool DialogOptionsRedCtrl::NeedRedTip() const { return !Tips().empty(); }

void DialogOptionsRedCtrl::refresh() {
  if (!std::exchange(needUpdate_, false)) return;
  needTipOptionsDic_.clear();
  optionArRelationDic_.clear();
  if (auto& line = LineService::Instance->MapLine()) {
    for (auto& option : line->dlgs_options)
      if (option && !IsOffered(*option)) needTipOptionsDic_[option->id] = option;
    for (auto& site : line->sites.value_or(SiteList()))
      for (auto& point : site->explorations)
        if (point)
          for (int option : point->dialog_options) optionArRelationDic_[option] = point;
  }
  tell();
}

// What comes up before its point was found gives no tip, then or later.
void DialogOptionsRedCtrl::check() {
  int line = LineService::Instance->GetChooseUserLineId();
  std::erase_if(needTipOptionsDic_, [&](auto& waiting) {
    if (!IsOffered(*waiting.second)) return false;
    auto point = optionArRelationDic_.find(waiting.first);
    if (point == optionArRelationDic_.end() || !point->second->is_complete) return true;
    DialogOptionsRedService::Instance->SetTip(line, point->second->id, true);
    tell();
    return true;
  });
}

void DialogOptionsRedCtrl::seen(const Args& args) {
  if (args.Empty()) return;
  DialogOptionsRedService::Instance->SetTip(LineService::Instance->GetChooseUserLineId(), args.Get<int>(0),
                                            false);
  tell();
}

void DialogOptionsRedCtrl::tell() {
  PostNotification(NotificationName::OnDialogOptionTipChange, {NeedRedTip()});
}

}  // namespace citywalk
