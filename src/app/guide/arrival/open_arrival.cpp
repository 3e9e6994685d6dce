#include "app/guide/arrival/open_arrival.hpp"

#include "app/guide/arrival/arrive_remind_gui.hpp"
#include "app/guide/station/route_station_ctrl.hpp"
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
  if (!site || !site->trigger_info) return;
  RouteStationCtrl& guide = *RouteStationCtrl::Instance;
  guide.ClearAudio();
  for (auto& page : *site->trigger_info)
    if (!page.audio.empty()) guide.AddAudio(page.audio);
}

}  // namespace

void OpenArrival(PointType kind, int reached) {
  auto popup = PopupOf(kind);
  GuiManager& screens = *GuiManager::Instance;
  if (!popup || !account().IsLogin() || screens.GetGuiOpen("ExploreARGui")) return;
  if (SettingService::Instance->InteractiveMode() == InteractiveMode::OnlyListen) {
    if (kind == PointType::Site) Tell(reached);
    return;
  }
  if (popup == PopupType::ExplorePoint && LineService::Instance->IsTaken(reached)) return;
  screens.Close<ArriveRemindGui>();
  screens.Open<ArriveRemindGui>({*popup, reached, LineService::Instance->GetChooseUserLineId()});
}

}  // namespace citywalk
