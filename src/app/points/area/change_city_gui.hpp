#pragma once
#include "app/town/area/lbs_service.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// Chooses the city that the whole app shows, and with it one of the city's areas. Nobody leaves without one,
// if there is any.
class ChangeCityGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void back();
  Task<> locate(Scope& opening);
  void drawCity(const SharedCity& city, Node& row, Scope& filling);
  Task<> choose(SharedCity city, Scope& opening);
  void mark(const SharedCity& city);

  Ref<ItemList> allCityView;
  Ref<ListNote> empty;
  Ref<Node> location;  // the city around the visitor, while it is known
  FIELDS(ChangeCityGui, BaseGui, allCityView, empty, location)
  Task<> choosing_;
};

}  // namespace citywalk
