#include "app/mine/share/share_gui.hpp"

#include "app/rewards/coins/activity_services.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/screen_manager.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(ShareGui);

Rect ShareGui::ShotOf(glm::vec2 frame, glm::vec2 canvas) {
  constexpr float kEdge = 15, kLift = 168;
  float k = kEdge / frame.x;
  glm::vec2 from = (canvas - frame) / 2.0f + glm::vec2(kEdge, k * frame.y + kLift);
  return {glm::ceil(from), frame * (1 - 2 * k) + glm::vec2(0, 4.2f)};
}

void ShareGui::Init() {
  BaseGui::Init();
  bottom->SetReward("");
  bottom->ShotRect = ShotOf(shareFrame->Size(), ScreenManager::MainCanvasSize);
  bottom->ShareCallback = {this, &ShareGui::tell};
  bottom->BackAcion = {this, [this] { GuiManager::Instance->Close(this); }};
}

Task<> ShareGui::tell() { co_await ActivityShareService::Instance->GetCompleteShare(ShareType::Figure); }

Task<> ShareGui::OnInitDataStart(Scope& opening) {
  auto card = args.Need<SharedFigure>(0);
  TextLineExtensions::SetTextomit(*address, card->explore_name, 9);
  cardName->SetText(card->name);
  brief->SetText(card->brief);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  co_await Texture2DCacheTools::DrawImage(opening,
                                          card->share_image.empty() ? card->detail_images : card->share_image,
                                          shareImage, cachedTextures_, 443, 693);
  co_await userShareInoView->RefreshData();
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
