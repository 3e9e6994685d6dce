#pragma once
#include "app/guide/notices/route_station_notice_views.hpp"

namespace citywalk {

// The bar at the top of the map: not there yet, welcome, or the station where the visitor is. It follows
// "RouteStationCtrl" and has the line's guide say the same.
class RouteStationNotice : public BaseComponent {
 public:
  void OnCreate() override;

 private:
  Task<> goOn(Scope& waiting);

  using Fill = std::function<void(RouteStationNoticeBaseView&)>;

  void changeType(const Args& args);
  void enterSite(const Args& args);
  void refreshTravelInfo(const Args& args);
  void openNoticeView(Fill fill, bool patient);
  Task<> showLater(Scope& waiting, Fill fill);
  void changeMap();
  void show(Fill fill);
  void close();

  std::vector<Ref<RouteStationNoticeBaseView>> views;
  FIELDS(RouteStationNotice, BaseComponent, views)
  Scope waiting_{*this};
  Fill told_;  // what it says last
};

}  // namespace citywalk
