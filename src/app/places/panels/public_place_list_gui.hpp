#pragma once
#include "app/town/records/place_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "net/ask_list.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/input/drag_panel.hpp"
#include "ui/lists/irregular_table_view.hpp"
#include "ui/lists/list_note.hpp"
#include "ui/scrolling/relationship_scroll_rect.hpp"

namespace citywalk {

// The sheet over the map that lists the places of a kind, the nearest first. While it is down, a button of
// the main screen brings it back.
class PublicPlaceListGui : public BaseComponent {
 public:
  void ChoosePlaceType(PlaceType placeType);
  void Hide();

  void OnCreate() override;
  void Loaded() override;

 private:
  struct Row {
    PointType Kind{};
    int Id = 0, Distance = -1;  // metres; -1: the visitor isn't in the area
    std::string Name, Address;
  };
  void updatePlaceType(const Args& args);
  void clearPlaceType();
  void moved(bool shown);
  Task<> showSights(Scope& choice);
  Task<> showPublicPlaces(Scope& choice, PublicPlaceType type);
  template <class Place>
  void show(const SharedList<Place>& places, PointType kind, auto belongs);

  Ref<Node> maskGo, head;
  Ref<ListNote> empty;
  Ref<DragPanel> dragPanel;
  Ref<RelationshipScrollRect> relationshipScrollRect;
  Ref<Label> placeTitle;
  Ref<ToggleGroupPanel> tabs;
  Ref<IrregularTableView> tableView;
  FIELDS(PublicPlaceListGui, BaseComponent, maskGo, head, empty, dragPanel, relationshipScrollRect,
         placeTitle, tabs, tableView)
  PlaceType curPlaceType_ = PlaceType::Explore;  // none yet
  bool isOpen_ = false;
  Scope choice_{*this};
};

}  // namespace citywalk
