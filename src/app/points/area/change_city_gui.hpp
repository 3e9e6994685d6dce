#pragma once
#include "app/points/area/lbs_service.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Chooses the city that the whole app shows, and with it one of the city's areas. Nobody leaves without one,
// if there is any.
class ChangeCityGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void back();
  void drawCity(const SharedCity& city, Node& row);
  Task<> choose(SharedCity city);

  Ref<ItemList> allCityView;
  Ref<Node> empty;
  FIELDS(ChangeCityGui, BaseGui, allCityView, empty)
};

}  // namespace citywalk
