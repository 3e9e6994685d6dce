#pragma once
#include "app/guide/station/route_station_views.hpp"
#include "app/lines/service/line_info.hpp"
#include "host/controls/slider.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A station of the chosen line: what it is about shows once the visitor has been there.
class RouteStationItem : public Component {
 public:
  void SetStation(const SharedSite& station);

 private:
  Ref<Label> stationName, order, timeText, txtIntro;
  Ref<citywalk::Node> arrivedGo, serviceIcon;
  FIELDS(RouteStationItem, Component, stationName, order, timeText, txtIntro, arrivedGo, serviceIcon)
};

// The chosen line: its guide, how far the visitor has come, and its stations.
class RouteStationDetailView : public RouteStationBaseView {
 public:
  void SetMyData(const Args& args) override;

  void OnCreate() override;

 private:
  Task<> coRefreshData(Scope& showing, SharedLine line);

  Ref<Label> routeName, talentName, processText;
  Ref<Image> talentHead;
  Ref<Slider> process;
  Ref<citywalk::Node> talentInfo, more;
  Ref<ItemList> itemlist;
  FIELDS(RouteStationDetailView, RouteStationBaseView, routeName, talentName, processText, talentHead,
         process, talentInfo, more, itemlist)
  Scope showing_{*this};
};

}  // namespace citywalk
