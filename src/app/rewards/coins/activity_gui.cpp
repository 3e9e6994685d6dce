#include "app/rewards/coins/activity_gui.hpp"

#include "app/account/user_ctrl.hpp"
#include "app/account/user_service.hpp"
#include "app/mine/share/third_share_gui.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/device/capture_screens.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/general_text.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(CommonTaskItem);
HOST_COMPONENT(ActivityCommonTaskGui);
HOST_COMPONENT(ActivityShareGui);
HOST_COMPONENT(ActivityInviteGui);
HOST_COMPONENT(ActivityGui);
HOST_COMPONENT(GradeTaskTypeGui);

namespace {
constexpr const char* kByMail = "奖励已通过邮件发送，请及时查收";
}

// Tasks

void CommonTaskItem::SetDate(const GradeTaskDto& task) {
  taskName->SetText(task.name);
  currentText->SetText(fmt::format("{}/{}", task.progress, task.value));
  slider->SetValue(task.value > 0 ? static_cast<float>(task.progress) / task.value : 0);
  awardText->SetText(fmt::format("+{}", task.awards.empty() ? 0 : task.awards.front().num));
  claimable->SetActive(task.is_complete && !task.is_get);
  getAward->SetActive(task.is_complete && task.is_get);
}

Task<> ActivityCommonTaskGui::InitData(Scope& showing) {
  auto tasks = co_await UserService::Instance->GetGradeTask();
  std::ranges::stable_sort(tasks, {}, [](auto& task) { return std::pair(task.is_get, !task.is_complete); });
  everydayData->Fill(tasks, [this, &showing](const GradeTaskDto& task, citywalk::Node& row) {
    row.Get<CommonTaskItem>()->SetDate(task);
    EventTriggerListener::Get(row).OnClickCallback = {this, [this, &showing, task](citywalk::Node*) {
                                                        if (task.is_complete && !task.is_get)
                                                          claim(showing, task.id);
                                                      }};
  });
}

Task<> ActivityCommonTaskGui::claim(Scope& showing, int id) {
  if (std::exchange(claiming_, true)) co_return;
  bool claimed = co_await UserService::Instance->GetGradeTaskAward(id);
  claiming_ = false;
  if (!claimed) {
    TipManager::Instance->ShowNewPop1({.message = "领奖错误", .title = GeneralText::PopTitle1});
    co_return;
  }
  AudioManager::Instance().PlayAudio("gold");
  Core::Instance->SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{}});
  co_await InitData(showing);
}

// Sharing

void ActivityShareGui::OnCreate() { OnTap(*this, *shareBtn, {this, &ActivityShareGui::share}); }

Task<> ActivityShareGui::InitData(Scope& showing) {
  auto offered = co_await ActivityShareService::Instance->GetShareAppAward();
  bool any = offered && !offered->awards.empty();
  isStatus = any && offered->status;
  reward->SetText(any && offered->awards.front().type == 0 ? std::to_string(offered->awards.front().num)
                                                           : "0");
}

Task<> ActivityShareGui::share() {
  if (!isStatus) co_return TipManager::Instance->Toast("今日分享次数已达到上限");
  std::string poster = CaptureScreens::Keep(SharePicture, GeneralText::ShareName);
  auto outcome =
      co_await ThirdShareGui::Share(*node().Parent(), {SharePlatform::QZone, SharePlatform::WeChatMoments},
                                    {.contentType = ShareContentType::Image, .imagePath = poster});
  if (outcome != Outcome::Success) co_return;
  if (co_await ActivityShareService::Instance->GetCompleteShare(ShareType::Activity))
    TipManager::Instance->Toast(kByMail);
}

// Inviting

void ActivityInviteGui::OnCreate() { OnTap(*this, *shareBtn, {this, &ActivityInviteGui::invite}); }

Task<> ActivityInviteGui::InitData(Scope& showing) {
  auto offered = co_await ActivityInviteService::Instance->GetInviteAward();
  if (!offered) co_return;
  if (offered->awards.empty()) co_return inviteAward->SetText("");
  const ShareAward& award = offered->awards.front();
  inviteAward->SetText(fmt::format("{}*{}", award.name, award.num));
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(showing, award.image, inviteImage, cachedTextures_, 240, 240);
}

Task<> ActivityInviteGui::invite() {
  auto outcome = co_await ThirdShareGui::Share(*node().Parent(), {SharePlatform::WeChat, SharePlatform::QQ},
                                               ThirdShareGui::TheApp());
  if (outcome != Outcome::Success) co_return;
  if (co_await ActivityInviteService::Instance->SetActivityInviteComplete())
    TipManager::Instance->Toast(kByMail);
}

// The hub

void ActivityGui::Init() {
  BaseGui::Init();
  btns->OnClick = {this, [this](int tab) {
                     showing_.End();
                     for (int i = 0; auto& each : activities->Children()) each->SetActive(i++ == tab);
                     activities->Child(tab)->Get<ActivityTab>()->InitData(showing_);
                   }};
  btns->Init();
}

Task<> ActivityGui::OnInitDataStart(Scope& opening) {
  btns->Choose(std::clamp(args.Get<int>(0, 1), 1, 3) - 1);
  co_await BaseGui::OnInitDataStart(opening);
}

void GradeTaskTypeGui::Init() {
  BaseGui::Init();
  for (auto [type, tab] : {std::pair("Type1", 2), {"Type2", 1}, {"Type3", 3}})
    OnClick(type, [tab] { GuiManager::Instance->Open<ActivityGui>({tab}); });
  OnClick("Type4", [] { TipManager::Instance->Toast("暂未开放"); });
}

}  // namespace citywalk
