#include "app/rewards/coins/activity_show_gui.hpp"

#include "app/rewards/coins/activity_manager.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(ActivityShowGui);

void ActivityShowGui::Init() {
  BaseGui::Init();
  OnClick("GetSouvenirBtn", {this, [this] { GuiManager::Instance->Close(this); }});
}

Task<> ActivityShowGui::OnInitDataStart(Scope& opening) {
  auto& queue = ActivityManager::Instance();
  const ActivityData* gift = queue.GetActivity(ActivityType::FreeBuy);
  if (!gift) gift = queue.GetActivity(ActivityType::PackageReserve);
  if (gift) co_await Texture2DCacheTools::DrawImage(opening, gift->poster, souvenirBg, cachedTextures_);
  co_await BaseGui::OnInitDataStart(opening);
}

void ActivityShowGui::Close() {
  BaseGui::Close();
  for (const char* kind : {ActivityType::FreeBuy, ActivityType::PackageReserve})
    ActivityManager::Instance().RemoveActivity(kind);
}

}  // namespace citywalk
