#include "app/rewards/sharing/share_gui.hpp"

#include "app/account/user_info_service.hpp"
#include "app/rewards/sharing/activity_share_service.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/qr_code_helper.hpp"
#include "host/drawing/screen.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(ShareGui);
HOST_COMPONENT(UserShareInoView);
HOST_COMPONENT(DownloadCode);

// Dot by dot, since a code that is made smaller can't be read.
void DownloadCode::OnStart() {
  int size = static_cast<int>(node().Width() * host().Screen.Scale());
  Get<RawImage>()->overridePicture = QrCodeHelper::GenerateQRCode(GeneralText::DownloadURL(), size, size);
}

Task<> UserShareInoView::RefreshData() {
  auto& users = *UserInfoService::Instance;
  timeText->SetText(DateUtils::Text(host().Clock.Today(), "yyyy年M月dd日"));
  SharedUser user = co_await users.GetUserData();
  if (!user) co_return;
  userNameText->SetText(user->nickname);
  showing_.End();
  co_await users.DrawHeadImg(showing_, user->headimg, userIcon);
}

void ShareGui::Init() {
  BaseGui::Init();
  FillsAgain = true;
  AddInitTask(createSharePanel());
}

Rect ShareGui::ShotRectOf(glm::vec2 frame, glm::vec2 canvas) {
  constexpr float kRim = 15, kAboveMiddle = 168;
  float share = kRim / frame.x;
  glm::vec2 corner{kRim + (canvas.x - frame.x) / 2,
                   share * frame.y + (canvas.y - frame.y) / 2 + kAboveMiddle};
  return {glm::ceil(corner), frame * (1 - 2 * share) + glm::vec2(0, 4.2f)};
}

Task<> ShareGui::createSharePanel() {
  auto bar = co_await GuiManager::Instance->CreateUINode<SharePanel>(&node());
  if (!bar) co_return;
  bar->ShotRect = ShotRectOf(shareFrame->Size(), node().Size());
  bar->ShareCallback = [] { ActivityShareService::Instance->GetCompleteShare(ShareType::Figure); };
  bar->BackAcion = {this, [this] { GuiManager::Instance->Close(this); }};
}

Task<> ShareGui::OnInitDataStart(Scope& opening) {
  auto card = args.Need<SharedFigure>(0);
  address->SetText(TextLineExtensions::SetTextCount(card->explore_name, 9));
  name->SetText(card->name);
  brief->SetText(card->brief);
  Texture2DCacheTools::DrawImage(opening, card->share_image, shareImage, cachedTextures_, 443, 693);
  co_await userShareInoView->RefreshData();
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
