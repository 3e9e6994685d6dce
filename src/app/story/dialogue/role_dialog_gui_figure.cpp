#include "app/account/user_info_service.hpp"
#include "app/guide/arrival/arrival_panel.hpp"
#include "app/map/location/map_service.hpp"
#include "app/story/dialogue/role_dialog_gui.hpp"
#include "app/town/area/explore_event_service.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "assets/node_tools.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/plain_name.hpp"
#include "framework/utils/utils.hpp"
#include "host/stage/animator.hpp"
#include "host/stage/tween.hpp"
#include "records/lookup.hpp"

namespace citywalk {
// A point that the line gives no dialogue has lines of its own.
Task<> RoleDialogGui::meetFigure() {
  LineService& line = *LineService::Instance;
  figure_ = Lookup(line.Cards.dictFigure(), exploreId_);
  explore_ = Lookup(line.dictAr, exploreId_);
  roleItem_ = co_await ExploreEventService::Instance->GetExploreRoleByExploreId(exploreId_, false);
  if (!roleItem_) roleItem_ = std::make_shared<ExploreRoleDto>();
  if (explore_ && explore_->dlgs_id) {
    bool again = explore_->re_dlgs_id && LineService::Instance->CheckDlgIsComplete(explore_->dlgs_id);
    take(again ? explore_->re_dlgs_id : explore_->dlgs_id);
  } else {
    auto old = co_await ExploreEventService::Instance->GetExploreRoleDialogByExploreId(exploreId_);
    if (!old) throw std::runtime_error("no lines");
    auto& user = UserInfoService::Instance->mUserInfo;
    lines_ = ConvertToNowData(*old, figure_ ? figure_->name : roleItem_->name,
                              user ? PlainName(user->nickname) : "");
    curDialogNums_ = -1;
  }
  PostNotification(NotificationName::ExitArScanMode);
}

Task<> RoleDialogGui::introduce(Scope& opening) {
  bool own = figure_ && !figure_->dialog_bg.empty();
  Texture2DCacheTools::DrawImage(opening, own ? figure_->dialog_bg : roleItem_->dialog_bg, dialogBG,
                                 pictures_);
  stage->SetActive(true);
  for (auto& later : {roleNameBg, tag, roleDialogComeon, dialogNameBg}) later->SetActive(false);
  curDialogRole->node().SetAlpha(0);
  co_await Seconds(1.5);
  AudioManager::Instance().PlayAudio("seal");
  co_await Seconds(0.4);
  showModel(opening);
  roleName->SetText(figure_ ? figure_->name : roleItem_->name);
  roleNameBg->SetActive(true);
  roleNameBg->SetScale(2);
  ScaleTo(*roleNameBg, 1, 0.3f);
  content->SetText(explore_ ? explore_->historical_intro : roleItem_->intro);
  contextBG->SetActive(true);
  co_await Seconds(0.3);
  tagText->SetText(explore_ ? explore_->historical_figure : roleItem_->tag);
  tag->SetActive(!tagText->Text().empty());
  roleDialogComeon->SetActive(true);
  ready_ = true;
}

Task<> RoleDialogGui::showModel(Scope&) {
  auto [name, move] = figure_ ? std::pair(figure_->model_name, figure_->intro_anination)
                              : std::pair(roleItem_->model_name, roleItem_->intro_anination);
  if (name.empty()) co_return;
  auto model = co_await NodeTools::ResourseNodeArea(Utils::AreaModels(), name, dialogRoles, {0, 0, 0}, true);
  if (!model) co_return;
  model->SetParent(*dialogRoles);
  model->SetLayer(dialogRoles->Layer());
  model->SetActive(true);
  Node& turning = *dialogRoles;
  Animate<float>(turning, 180, 0, 0.8f, [&turning](float angle) {
    turning.SetLocalAngles({0, angle, 0});
  }).SetEase(Ease::OutCubic);
  if (auto* animator = model->Get<Animator>(); animator && !move.empty()) animator->Play(move);
}

void RoleDialogGui::closeFigure() {
  for (auto& model : dialogRoles->Children()) model->SetActive(false);
  if (!roleItem_) return;
  auto& content = explore_ ? explore_->trigger_behavior : roleItem_->trigger_behavior;
  if (!content || content->trigger_type == 0) return;
  if (finished_) return GuiManager::Instance->Open("ArriveRemindGui", {PopupType::RoleExplore, exploreId_});
  if (!explored_) return;
  int card = MapService::Instance->GetFigureId(LBSService::Instance->GetFigureByExploreId(exploreId_));
  GuiManager::Instance->Open("SetmealDetailGui", {-1, card, exploreId_, userLine_});
}

}  // namespace citywalk
