#pragma once
#include "app/guide/station/route_station_notice_label_item.hpp"
#include "app/map/location/map_service.hpp"
#include "framework/screens/base_component.hpp"

namespace citywalk {

// What the bar says while the visitor stands in one way to the line. It folds down to its first row.
class RouteStationNoticeBaseView : public BaseComponent {
 public:
  virtual void Open() { SetPutAway(true); }
  virtual void SetData(const TravelInfoDto& info) {}
  virtual void SetSite(const SharedSite& current, const SharedSite& next) {}
  void SetPutAway(bool folded);

  citywalk::NearbyCenterType NearbyCenterType{};

  void OnCreate() override;

 private:
  Ref<citywalk::Node> putAwayBtnGo, more;  // the arrow, and what it shows
  bool isPutAway_ = false;
  FIELDS(RouteStationNoticeBaseView, BaseComponent, NearbyCenterType, putAwayBtnGo, more)
};

class RouteStationNoGpsView : public RouteStationNoticeBaseView {
 public:
  void Open() override;

 private:
  Ref<Label> titleText;
  FIELDS(RouteStationNoGpsView, RouteStationNoticeBaseView, titleText)
};

// Not there yet: how to get there.
class RouteStationNoticeUnreachableView : public RouteStationNoticeBaseView {
 public:
  void SetData(const TravelInfoDto& info) override;

 private:
  Ref<Label> sceneName, detail, note;
  Ref<Image> stepImage;
  FIELDS(RouteStationNoticeUnreachableView, RouteStationNoticeBaseView, sceneName, detail, note, stepImage)
  Scope picture_{*this};
};

class RouteStationNoticeJustArriveView : public RouteStationNoticeBaseView {
 public:
  void SetData(const TravelInfoDto& info) override;
  void SetSite(const SharedSite& first, const SharedSite& none) override;

 private:
  Ref<Label> sceneName, infoText, firstSite;
  FIELDS(RouteStationNoticeJustArriveView, RouteStationNoticeBaseView, sceneName, infoText, firstSite)
};

// The station where the visitor is, what there is around it, and the one that follows.
class RouteStationNoticeWhithinRangeView : public RouteStationNoticeBaseView {
 public:
  void Open() override { SetPutAway(false); }
  void SetSite(const SharedSite& current, const SharedSite& next) override;

  void OnCreate() override;

 private:
  void fill(const Ref<ItemList>& list, const std::vector<StationLabel>& labels);

  Ref<Label> curSiteName, nextSiteName;
  Ref<citywalk::Node> curSite, nextSite;
  Ref<ItemList> arList, starList, placeList, serverList;
  FIELDS(RouteStationNoticeWhithinRangeView, RouteStationNoticeBaseView, curSiteName, nextSiteName, curSite,
         nextSite, arList, starList, placeList, serverList)
  int curSiteId_ = 0, nextSiteId_ = 0;
};

}  // namespace citywalk
