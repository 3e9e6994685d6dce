#include "app/guide/arrival/open_arrival.hpp"

#include "app/guide/arrival/arrive_remind_gui.hpp"
#include "app/guide/audio/page_audio.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/account.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

std::optional<PopupType> PopupOf(PointType kind) {
  if (kind == PointType::Site) return PopupType::SitePoint;
  if (kind == PointType::Expert) return PopupType::ExpertPoint;
  if (kind == PointType::Explore) return PopupType::ExplorePoint;
  return std::nullopt;
}

// The phone is in the pocket: what the pages of a station say is heard.
void Tell(int station) {
  auto site = LineService::Instance->GetLineSiteDetail(station);
  if (site && site->trigger_info) TellPages(*site->trigger_info);
}

}  // namespace

void OpenArrival(PointType kind, int reached, bool asked) {
  auto popup = PopupOf(kind);
  GuiManager& screens = *GuiManager::Instance;
  if (!popup || !account().IsLogin() || screens.GetGuiOpen("ExploreARGui")) return;
  if (!asked && SettingService::Instance->InteractiveMode() == InteractiveMode::OnlyListen) {
    if (kind == PointType::Site) Tell(reached);
    return;
  }
  if (popup == PopupType::ExplorePoint && LineService::Instance->IsTaken(reached)) return;
  screens.Close<ArriveRemindGui>();
  screens.Open<ArriveRemindGui>({*popup, reached, LineService::Instance->GetChooseUserLineId()});
}

}  // namespace citywalk
