#pragma once
#include "app/lines/service/travel_info.hpp"
#include "app/map/levels/map_point_scale.hpp"
#include "app/map/levels/map_pos_service.hpp"
#include "app/map/levels/map_texture_load.hpp"
#include "app/map/location/map_service.hpp"
#include "app/places/place_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/device/device.hpp"
#include "ui/input/qt_pinch.hpp"
#include "ui/scrolling/my_scroll_rect.hpp"

namespace citywalk {

// Another player on the map.
struct MPlayer {
  Ref<Node> mULS;  // the marker
  Ref<Node> mUL;   // what moves and turns in it
  // Longitude, latitude and rotation: where the player is, then what is shown and follows
  std::array<double, 6> d6{};
};

// The map of the current area with its places and the visitor's own position. "InitMap" fills it.
class MapRootGui : public BaseComponent {
 public:
  inline static Ref<MapRootGui> Instance;

  void OnMapScaleChange(float scale);
  void MoveTo(glm::vec2 pixel, float zoom, Callback<> there = {});
  void DestroyBubble();  // what the markers say
  std::vector<Ref<Node>> bubbleObjList;
  bool mapIsComplete = true;  // no loading screen is over it

  // A story for several players
  std::shared_ptr<TravelInfoDto> travelInfoDto;  // of the chosen line, with its roles
  int iMutlScene = 0;                            // 1 while it is on
  std::map<int, MPlayer> mPlayers;               // the others, by user id
  void EndStory();                               // it is over: nobody sees the others any more
  void HideHeadIcon(int uid);
  void ToUserLocationMuti(bool bMulty);  // the visitor's marker as one of several
  Task<> SetUserLocation(int uid);       // as the role that this user plays
  std::string GetRoleName(int rid) const;

  Ref<Node> mapContent, userLocation;
  Ref<Node> userLocationScale;  // the marker that others are copied from

  void OnCreate() override;
  void Loaded() override;
  void Cleanup() override;
  void OnUpdate() override;

 private:
  void initMap(const Args&);
  Task<> fill();
  void showLevels(const std::vector<std::shared_ptr<MapDto>>& levels);
  Task<> findUser();

  void pinch(const PinchEvent& event);
  void zoom(float zoom, glm::vec2 around);  // in the view's coordinates
  void center(glm::vec2 pixel);
  void answerButton(const Args& args);
  float contentScale() const { return mapPointScale->curScale / levels_.front().proportion; }
  void refresh();
  void showUser();
  void turnUser(double heading);

  Ref<MyScrollRect> mapScrollRect;
  Ref<QtPinch> pinches;
  Ref<Node> userHeading, emptyMap, retryBtn;
  std::vector<Ref<MapTextureLoad>> mapGrounds;
  FIELDS(MapRootGui, BaseComponent, mapScrollRect, pinches, mapContent, userLocation, userHeading, emptyMap,
         retryBtn, mapGrounds)

  Ref<MapPointScale> mapPointScale;
  std::vector<MapDto> levels_;
  std::string shown_;  // the bundle of the area that the map shows
  glm::vec2 view_{0};  // what it was fitted to
  Task<> map_;
};

}  // namespace citywalk
