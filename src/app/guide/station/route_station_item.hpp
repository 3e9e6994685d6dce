#pragma once
#include "app/guide/station/route_station_notice_label_item.hpp"

namespace citywalk {

// What is told at a station, to be heard again: all its pages, one after the other.
class RouteStationItemDrama : public Component {
 public:
  void SetStation(const SharedSite& station);

  void OnCreate() override;

 private:
  void onMusic();
  void play(const SharedSite& station, size_t page);
  void placIcon();

  Ref<Label> stationName, txtIntro;
  Ref<Node> playBtn, pauseBtn, playing;
  FIELDS(RouteStationItemDrama, Component, stationName, txtIntro, playBtn, pauseBtn, playing)
  SharedSite data;
  Scope telling_{*this};
};

// A station of the chosen line. It opens to show what is there; what it is about is told once the visitor has
// been there.
class RouteStationItem : public Component {
 public:
  void SetStation(const SharedSite& station, bool isTime);

  void OnCreate() override;

 private:
  bool fill(const Ref<ItemList>& list, const std::vector<StationLabel>& labels);
  void setItemOpen(bool open);

  Ref<Label> stationName, order, timeText, txtIntro;
  Ref<Node> head, downImage, arrivedGo, serviceIcon, siteView;
  Ref<ItemList> exploreList, starList, placeList, serverList;
  Ref<RouteStationItemDrama> drama;
  FIELDS(RouteStationItem, Component, stationName, order, timeText, txtIntro, head, downImage, arrivedGo,
         serviceIcon, siteView, exploreList, starList, placeList, serverList, drama)
  bool isOpen_ = false;
};

}  // namespace citywalk
