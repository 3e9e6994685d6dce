#pragma once
#include "app/lines/authoring/map_line_data_service.hpp"
#include "app/lines/authoring/map_line_view.hpp"
#include "app/lines/authoring/route_pos_tool.hpp"

namespace citywalk {

// The line editor, a scene of its own: the map of an area, and the stations of a line on it.
//
//   A  looks or draws            W  shows or hides the line
//   S  saves                     D  shows or hides the stations while one draws
//   Q  empties all that the app has stored, if one is sure
//   While a way is recorded: A ends it, D records it, F shows or hides the stations
//
// While one draws, holding the left button adds a station, dragging moves it, the right button deletes it.
class MapLineCtr : public BaseComponent, public KeyHandler, public PointerHandler {
 public:
  inline static Ref<MapLineCtr> Instance;

  bool Drawing() const;
  void ShowArea();                       // the map of the current area, then its line
  void RefreshLine() { stale_ = true; }  // as the data say
  void SwitchLine();                     // shown or hidden
  void StartRecording();
  void SetSiteActive(bool isShow);

  // Stations
  void ShowPosition(const SharedSite& site);
  void MoveSite(int siteId, glm::vec2 pixel);
  void DeleteSite(int siteId);

  Ref<Node> PosPanel;  // where the station stands that was touched last

  void OnCreate() override { Instance = this; }
  void Loaded() override;
  void OnUpdate() override;
  bool OnKey(const KeyEvent& event) override;
  void OnPointerDown(const PointerEvent& event) override;

 private:
  Task<> start();
  void changeMode();
  void save();
  void askToForgetAll();
  void holdToAdd();
  void drawSites();
  void drawLine();

  Ref<Node> map, loading, dragObj;
  Ref<ItemList> siteTemplate;  // the stations
  Ref<Label> PosPanelTitleText;
  Ref<InputField> PosInput;
  Ref<MapLineView> view;
  Ref<RoutePosTool> recorder;
  FIELDS(MapLineCtr, BaseComponent, map, loading, dragObj, PosPanel, siteTemplate, PosPanelTitleText,
         PosInput, view, recorder)

  std::optional<double> held_;  // how long the left button has been down on the empty map
  bool ready_ = false, stale_ = false;
};

}  // namespace citywalk
