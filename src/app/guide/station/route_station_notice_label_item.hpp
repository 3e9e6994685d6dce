#pragma once
#include "app/town/lines/line_info.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Something at a station, as a label names it.
struct StationLabel {
  enum class Type { Place, Server, Star };
  Type PType = Type::Place;
  std::string Name;
  int ExploreId = 0, PlaceId = 0, StarId = 0;
  bool Done = true;
  bool ArIcon = false;   // there is something to find
  bool Unheard = false;  // somebody there has something to tell
};

// What is at a station, by kind.
struct StationLabels {
  std::vector<StationLabel> Explorations, Stars, Places, Services;

  static StationLabels Of(const LineSite& site);
  // As long as the visitor hasn't been there, it doesn't say all.
  static StationLabels Secret(const LineSite& site);
};

// A label that leads to its point on the map.
class RouteStationNoticeLabelItem : public Component {
 public:
  void Show(const StationLabel& label);

  void OnCreate() override;

 private:
  void open();

  Ref<Label> NameText;
  Ref<Node> ArIcon, VoiceIcon;
  Color doneColor, openColor;
  FIELDS(RouteStationNoticeLabelItem, Component, NameText, ArIcon, VoiceIcon, doneColor, openColor)
  StationLabel label_;
};

}  // namespace citywalk
