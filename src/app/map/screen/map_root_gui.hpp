#pragma once
#include "app/map/levels/map_place.hpp"
#include "app/map/levels/map_point_scale.hpp"
#include "app/map/levels/map_texture_load.hpp"
#include "app/map/location/map_service.hpp"
#include "app/places/place_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/device/device.hpp"
#include "ui/input/qt_pinch.hpp"
#include "ui/scrolling/my_scroll_rect.hpp"

namespace citywalk {

// The map of the current area with its places and the visitor's own position. "InitMap" fills it.
class MapRootGui : public BaseComponent {
 public:
  inline static Ref<MapRootGui> Instance;

  void OnMapScaleChange(float scale);
  void DestroyBubble();  // what the markers say
  std::vector<Ref<Node>> bubbleObjList;

  void OnCreate() override;
  void Loaded() override;
  void Cleanup() override;
  void OnUpdate() override;

 private:
  void initMap(const Args&);
  Task<> fill();
  void showLevels(const std::vector<std::shared_ptr<MapDto>>& levels);
  void showPlaces(const std::vector<std::shared_ptr<PlaceDto>>& places);
  Task<> findUser();

  void pinch(const PinchEvent& event);
  void zoom(float zoom, glm::vec2 around);  // in the view's coordinates
  void center(glm::vec2 pixel);
  void answerButton(const Args& args);
  float contentScale() const { return mapPointScale->curScale / levels_.front().proportion; }
  void refresh();
  void showUser(const LocationSensor::Fix& fix);
  void turnUser(double heading);

  Ref<MyScrollRect> mapScrollRect;
  Ref<QtPinch> pinches;
  Ref<Node> mapContent, pointsRoot, pointItem, userLocation, userHeading, emptyMap, retryBtn;
  std::vector<Ref<MapTextureLoad>> mapGrounds;
  FIELDS(MapRootGui, BaseComponent, mapScrollRect, pinches, mapContent, pointsRoot, pointItem, userLocation,
         userHeading, emptyMap, retryBtn, mapGrounds)

  Ref<MapPointScale> mapPointScale;
  std::vector<MapDto> levels_;
  std::string shown_;  // the bundle of the area that the map shows
  glm::vec2 view_{0};  // what it was fitted to
  MapPlace place_;     // in pixels of the first level
  struct Marker {
    Ref<Node> Shown;
    glm::vec2 Pixel;
  };
  std::vector<Marker> markers_;
  Task<> map_;
};

}  // namespace citywalk
