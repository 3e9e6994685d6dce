#pragma once
#include "app/guide/station/route_station_views.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "ui/input/drag_panel.hpp"
#include "ui/scrolling/relationship_scroll_rect.hpp"

namespace citywalk {

// The sheet over the map: the visitor's lines, or the stations of the chosen one.
class RouteStationsGui : public BaseComponent {
 public:
  inline static Ref<RouteStationsGui> Instance;
  Texture2DCacheTools::Names CachedTextures;  // of its rows

  bool Shown() const { return node().ActiveSelf(); }
  void Reveal(Node& row);  // the sheet rises, and its list scrolls to the row's end
  void DownPlane();
  Node* WayOut() const { return maskGo; }  // which the back key taps

  void OnCreate() override;
  void Loaded() override;

 private:
  RouteStationBaseView* view(LinePanelType type) const;
  void refreshData(const Args& args);
  void choosePanel();
  void setPanelView(const Args& args);
  void closePanel();
  void open(LinePanelType type);
  void hidden();
  Task<> reveal(Ref<Node> row);

  Ref<DragPanel> dragPanel;
  Ref<RelationshipScrollRect> relationshipScrollRect;
  std::vector<Ref<RouteStationBaseView>> Views;
  Ref<Node> maskGo, head, waiting, failed;
  FIELDS(RouteStationsGui, BaseComponent, dragPanel, relationshipScrollRect, Views, maskGo, head, waiting,
         failed)
  LinePanelType lastViewType = LinePanelType::None;
  bool closing_ = false;
  Task<> revealing_;
};

}  // namespace citywalk
