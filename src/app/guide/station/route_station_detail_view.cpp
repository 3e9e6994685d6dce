#include "app/guide/station/route_station_detail_view.hpp"

#include "app/guide/station/route_stations_gui.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/text/general_text.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(RouteStationItem);
HOST_COMPONENT(RouteStationDetailView);

void RouteStationItem::SetStation(const SharedSite& station) {
  stationName->SetText(station->name);
  order->SetText(std::to_string(station->orderTitle));
  timeText->SetText(station->playtime);
  txtIntro->SetText(station->is_complete ? station->plot_intro : "该站点尚未探索");
  arrivedGo->SetActive(station->is_complete);
  serviceIcon->SetActive(station->is_service);
}

void RouteStationDetailView::OnCreate() {
  EventTriggerListener::Get(*more).OnClick.Add(this, [](citywalk::Node*) {
    AudioManager::Instance().PlayAudio("click");
    Core::Instance->PostNotification(NotificationName::Line_BackToList);
  });
}

void RouteStationDetailView::SetMyData(const Args& args) {
  auto line = args.Get<SharedLine>(2);
  if (!line) return;
  showing_.End();
  coRefreshData(showing_, line);
}

// A row a frame, so that the sheet rises smoothly.
Task<> RouteStationDetailView::coRefreshData(Scope& showing, SharedLine line) {
  SiteList stations = line->sites.value_or(SiteList());
  int count = static_cast<int>(stations.size());
  int done =
      static_cast<int>(std::ranges::count_if(stations, [](auto& station) { return station->is_complete; }));
  routeName->SetText(line->name);
  processText->SetText(fmt::format(fmt::runtime(GeneralText::ProcessFormat1), done, count));
  process->SetValue(count == 0 ? 0 : static_cast<float>(done) / count);
  talentInfo->SetActive(line->talent.id != 0);
  talentName->SetText(line->talent.name);
  if (line->talent.id != 0)
    Texture2DCacheTools::DrawImage(showing, line->talent.image, talentHead,
                                   RouteStationsGui::Instance->CachedTextures, 90);
  itemlist->Reset();
  for (int i = 0; i < count; ++i) {
    stations[i]->Index = i;
    itemlist->Refresh(i, stations[i], &RouteStationItem::SetStation);
    co_await NextFrame();
  }
}

}  // namespace citywalk
