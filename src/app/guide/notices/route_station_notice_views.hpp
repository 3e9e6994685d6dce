#pragma once
#include "app/guide/station/route_station_notice_label_item.hpp"
#include "app/map/location/map_service.hpp"
#include "framework/screens/base_component.hpp"

namespace citywalk {

// What the bar says while the visitor stands in one way to the line. It folds down to its first row.
class RouteStationNoticeBaseView : public BaseComponent {
 public:
  virtual void Open();
  using BaseComponent::SetData;
  virtual void SetData(const TravelInfoDto& info) {}
  virtual void SetSite(const SharedSite& current, const SharedSite& next) {}
  void SetPutAway(bool folded);

  citywalk::NearbyCenterType NearbyCenterType{};

  void OnCreate() override;

 protected:
  virtual void tapHead() { SetPutAway(!isPutAway_); }

  Ref<Label> sceneName;
  std::string sceneText;                  // with the area's name in it
  Ref<Node> curSite, putAwayBtnGo, more;  // the first row, its arrow, and what that shows
  bool isPutAway_ = false;
  FIELDS(RouteStationNoticeBaseView, BaseComponent, NearbyCenterType, sceneName, sceneText, curSite,
         putAwayBtnGo, more)
};

class RouteStationNoGpsView : public RouteStationNoticeBaseView {};

// Not there yet: how to get there, and what a visitor should know.
class RouteStationNoticeUnreachableView : public RouteStationNoticeBaseView {
 public:
  void OnCreate() override;
  void SetData(const TravelInfoDto& info) override;

 private:
  Ref<Label> detail;
  Ref<Image> stepImage;
  Ref<Node> helpGo;
  FIELDS(RouteStationNoticeUnreachableView, RouteStationNoticeBaseView, detail, stepImage, helpGo)
  std::string noteStr_;
  Scope picture_{*this};
};

class RouteStationNoticeJustArriveView : public RouteStationNoticeBaseView {
 public:
  void OnCreate() override;
  void Open() override;
  void SetData(const TravelInfoDto& info) override;
  void SetSite(const SharedSite& first, const SharedSite& none) override;

 private:
  Ref<Label> infoText, firstSite;
  FIELDS(RouteStationNoticeJustArriveView, RouteStationNoticeBaseView, infoText, firstSite)
  int firstSiteId_ = 0;
};

// The station where the visitor is, what there is around it, and the one that follows.
class RouteStationNoticeWhithinRangeView : public RouteStationNoticeBaseView {
 public:
  void Open() override;
  void SetSite(const SharedSite& current, const SharedSite& next) override;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void tapHead() override;
  void fill(const Ref<ItemList>& list, const std::vector<StationLabel>& labels);

  Ref<Label> nextSiteName;
  Ref<Node> nextSite;
  Ref<ItemList> arList, starList, placeList, serverList;
  FIELDS(RouteStationNoticeWhithinRangeView, RouteStationNoticeBaseView, nextSiteName, nextSite, arList,
         starList, placeList, serverList)
  int curSiteId_ = 0, nextSiteId_ = 0;
  std::string here_;         // where that station is
  std::optional<int> away_;  // so many metres when it was reached; none once the visitor has walked on
};

}  // namespace citywalk
