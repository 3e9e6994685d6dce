#include "app/rewards/pushed/activity_show_gui.hpp"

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
  souvenirName->SetText(gift ? gift->name : "");
  if (gift) Texture2DCacheTools::DrawImage(opening, gift->poster, souvenirBg, cachedTextures_);
  co_await BaseGui::OnInitDataStart(opening);
}

// One poster stands for both kinds; the next of either kind opens it again.
void ActivityShowGui::OnDisappearStart() {
  for (const char* type : {ActivityType::FreeBuy, ActivityType::PackageReserve})
    ActivityManager::Instance().RemoveActivity(type);
}

}  // namespace citywalk
