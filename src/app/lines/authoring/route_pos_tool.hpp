#pragma once
#include "app/lines/authoring/map_pin.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A point of the way that is recorded.
class ToolDrawLinePos : public MapPin {
 public:
  Ref<Label> Order;
  FIELDS(ToolDrawLinePos, MapPin, Order)
};

// Records a way: each click of the right button adds a point, which is dragged into its place. Recording
// draws the way and keeps it in the settings as "x,y|x,y", in pixels of the map's first level.
class RoutePosTool : public BaseComponent {
 public:
  bool Works() const { return IsWork; }
  void SetWork(bool isWork);  // else its points are hidden, and the places are there
  void AddPos();
  void Record();
  void SwitchPlaces();  // what else is on the map, shown or hidden
  std::vector<Ref<Node>> Places;

 private:
  bool IsWork = false;
  Ref<Node> PosItem;  // template of a point
  FIELDS(RoutePosTool, BaseComponent, IsWork, PosItem, Places)

  std::vector<Ref<ToolDrawLinePos>> posList_;
};

}  // namespace citywalk
