#include "app/ar/cards/route_figure_share_gui.hpp"

#include "app/rewards/sharing/activity_share_service.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(RouteFigureShareGui);

void RouteFigureShareGui::Init() {
  BaseGui::Init();
  FillsAgain = true;
  AddInitTask(createSharePanel());
}

Rect RouteFigureShareGui::ShotRectOf(glm::vec2 frame, glm::vec2 canvas) {
  constexpr float kRim = 0.03f, kAboveMiddle = 152;
  float rim = frame.x * kRim;
  return {(canvas - frame) / 2.0f + glm::vec2(rim, rim + kAboveMiddle), frame - 2 * rim};
}

Task<> RouteFigureShareGui::createSharePanel() {
  auto bar = co_await GuiManager::Instance->CreateUINode<SharePanel>(&node());
  if (!bar) co_return;
  bar->ShotRect = ShotRectOf(figureBG->Size(), node().Size());
  bar->ShareCallback = [] { ActivityShareService::Instance->GetCompleteShare(ShareType::Collect); };
  bar->BackAcion = {this, [this] { GuiManager::Instance->Close(this); }};
  auto award = co_await ActivityShareService::Instance->GetShareCollectAward();
  if (!bar || !award || award->awards.empty()) co_return;
  bar->SetHasReward(award->status);
  bar->SetReward(std::to_string(award->awards.front().num));
}

Task<> RouteFigureShareGui::OnInitDataStart(Scope& opening) {
  auto set = args.Need<std::shared_ptr<FigureSetmealDetailResultDto>>(0);
  figuresPanel->ShowFigures(*set, -1);
  process->SetText(fmt::format("<color=#693B0C>已收集</color><color=#FF8305>{}/{}</color>",
                               set->figures_user_count, set->figures_count));
  location->SetText(set->name);
  co_await userShareInoView->RefreshData();
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
