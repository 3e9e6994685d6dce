#pragma once
#include "app/map/location/map_service.hpp"
#include "framework/screens/base_component.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// Something that whoever draws lines drags over the map. It stays at its pixel of the first level, whatever
// the zoom.
class MapPin : public Component, public DragHandler {
 public:
  glm::vec2 Pixel{0};
  // The pixel under a finger, for a node whose middle is the map's
  static glm::vec2 At(const Node& map, glm::vec2 finger) {
    return LocalPoint(map, finger) / MapService::Instance->CurScale;
  }

  void OnUpdate() override { node().SetAnchoredPosition(Pixel * MapService::Instance->CurScale); }
  void OnBeginDrag(const PointerEvent& event) override {
    offset_ = m_isPrecision ? Pixel - At(*node().Parent(), event.PressPosition) : glm::vec2(0);
    OnDrag(event);
  }
  void OnDrag(const PointerEvent& event) override { Pixel = At(*node().Parent(), event.Position) + offset_; }

  bool m_isPrecision = true;  // keeps its distance to the finger
  FIELDS(MapPin, Component, m_isPrecision)

 private:
  glm::vec2 offset_{0};
};

}  // namespace citywalk
