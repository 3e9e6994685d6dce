#pragma once
#include "app/town/area/lbs_service.hpp"
#include "framework/screens/base_component.hpp"
#include "host/base/event.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Chooses one of a city's scenic areas. The first is chosen as soon as the list is there.
class ScenicsesSelectter : public BaseComponent {
 public:
  void InitCity(const Args& city);  // an UpdateScenicsesEvent
  void RefreshScenic(const Args& args);

  Callback<const std::string&, const SharedScenic&> OnClick;  // the city's code and the area
  FIELDS(ScenicsesSelectter, BaseComponent)

 private:
  Ref<ItemList> scenicGroup_;  // of PackageLabelItems
  std::string city_;           // whose areas were asked for last
};

}  // namespace citywalk
