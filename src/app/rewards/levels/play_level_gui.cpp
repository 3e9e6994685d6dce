#include "app/rewards/levels/play_level_gui.hpp"

#include "app/account/user_service.hpp"
#include "app/points/area/lbs_service.hpp"
#include "app/rewards/coins/activity_services.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/screen_manager.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(LevelItem);
HOST_COMPONENT(LecelShareView);
HOST_COMPONENT(PlayLevelGui);

void LevelItem::SetData(const PlayLevelDto& level, bool reached, Scope& filling) {
  nameText->SetText(level.level_name);
  timeText->SetText(level.is_get ? level.get_time : "还没有达到");
  have->SetActive(reached);
  notHave->SetActive(!reached);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, level.level_icon, icon, cachedTextures_, 120, 120);
}

// The ladder

void PlayLevelGui::Init() {
  BaseGui::Init();
  OnClick("FrameView", {this, [this] { frameView->SetActive(false); }});
  OnClick("Share", {this, [this] {
                      if (curPlayLevelDto) shareView->ShowShare(*curPlayLevelDto);
                    }});
}

// All that were reached, and the next one, are lit.
Task<> PlayLevelGui::OnInitDataStart(Scope& opening) {
  auto levels = co_await UserService::Instance->GetUserLevelDatas();
  auto last = std::ranges::find(levels.rbegin(), levels.rend(), true, &PlayLevelDto::is_get);
  auto next = std::min<std::ptrdiff_t>(levels.rend() - last, std::ssize(levels) - 1);
  levelItems->Reset();
  for (int i = 0; i < std::ssize(levels); ++i)
    levelItems->Refresh(
        i, levels[i],
        [this, lit = i <= next](const PlayLevelDto& level, citywalk::Node& row, Scope& filling) {
          row.Get<LevelItem>()->SetData(level, lit, filling);
          EventTriggerListener::Get(row).OnClickCallback = {this, [this, lit, level](citywalk::Node*) {
                                                              if (lit) clickLevel(level);
                                                            }};
        });
  curPlayLevelDto.reset();
  if (next >= 0 && levels[next].order != 1) curPlayLevelDto = levels[next];
  share->SetActive(curPlayLevelDto.has_value());
  frameView->SetActive(false);
  shareView->node().SetActive(false);
  co_await BaseGui::OnInitDataStart(opening);
}

void PlayLevelGui::clickLevel(const PlayLevelDto& level) {
  AudioManager::Instance().PlayAudio("click");
  levelName->SetText(level.level_name);
  getText->SetActive(level.is_get);
  bool coins = !level.awards.empty() && level.awards.front().type == 0;
  gradeText->SetText(coins ? fmt::format("奖励 {} 青枫币", level.awards.front().num) : "");
  conditions->Fill(level.conditions, [](const LevelConditionDto& condition, citywalk::Node& row) {
    row.Find("Content")->Get<Label>()->SetText(
        fmt::format(fmt::runtime(condition.content), condition.target_value));
    bool done = condition.current_value >= condition.target_value;
    std::string now = std::to_string(condition.current_value);
    if (!done) now = "<color=#C23F38>" + now + "</color>";
    row.Find("Sum")->Get<Label>()->SetText(fmt::format("{}/{}", now, condition.target_value));
  });
  frameView->SetActive(true);
}

// The card

void LecelShareView::OnCreate() {
  bottom->SetReward("");
  bottom->BackAcion = {this, [this] { node().SetActive(false); }};
  bottom->ShareFailCallback = [] { TipManager::Instance->Toast("分享失败！"); };
  bottom->ShareCallback = [] {
    ActivityShareService::Instance->GetCompleteShare(ShareType::Figure);
    TipManager::Instance->Toast("分享成功！");
  };
}

int LecelShareView::Percentage(int order, int luck) {
  constexpr int kAhead[] = {0, 51, 59, 67, 76, 85, 94};
  return (order >= 1 && order <= 6 ? kAhead[order] : 0) + luck;
}

Task<> LecelShareView::ShowShare(PlayLevelDto level) {
  glm::vec2 size = frame->Size(), canvas = ScreenManager::MainCanvasSize;
  bottom->ShotRect = {glm::ceil((canvas - size) / 2.0f + glm::vec2(0, 95)), size};
  levelName->SetText(level.level_name);
  levelGetTime->SetText(level.get_time.empty() ? "" : "(" + level.get_time + ")");
  percentage->SetText(fmt::format("您的等级领先于<color=#D96B35> {}% </color>的用户",
                                  Percentage(level.order, host().Random.Whole(0, 5))));
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(Tasks(), level.mine_level_icon, levelIcon, cachedTextures_, 240, 240);
  countCards();
  co_await user->RefreshData();
  node().SetActive(true);
}

Task<> LecelShareView::countCards() {
  auto sums = co_await LBSService::Instance->GetFigureTypeSum();
  if (!sums) co_return;
  Label* labels[] = {buildSum, personSum, objectSum};
  for (auto& sum : *sums)
    if (int type = static_cast<int>(sum->type); type >= 0 && type < 3)
      labels[type]->SetText(std::to_string(sum->num));
}

}  // namespace citywalk
