#pragma once
#include "app/main/main_ctrl.hpp"
#include "app/town/area/lbs_service.hpp"
#include "framework/kernel/notification_core.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// The bar over the map: the current area with a list of the city's others, the place looked up last, help.
class MainHeader : public BaseComponent {
 public:
  inline static Ref<MainHeader> Instance;

  void Loaded() override;
  void SetScenic();  // shows the current area and loads the list anew
  void OfferScenics();

 private:
  // Areas
  Task<> start();
  Task<> loadScenics();
  void openScenicList(bool open);
  Task<> offerScenics();
  void UpdateScenicList(int index, const SharedScenic& scenic, Node& row);
  void choose(const SharedScenic& scenic);

  // The place looked up
  void openSearch();
  void showPlaceType(const Args& args);
  void clearPlaceType();

  Ref<Node> helpBtn, searchBtn, placeholder, closeBtn, scenicBG, scenicPanel, content;
  Ref<Label> placeType, scenicName;
  Ref<ItemList> scenicList;
  FIELDS(MainHeader, BaseComponent, helpBtn, searchBtn, placeholder, closeBtn, scenicBG, scenicPanel, content,
         placeType, scenicName, scenicList)
  std::vector<SharedScenic> cityScenics_;
  Ref<MainCtrl> mainCtrl_;
  Task<> loading_;
};

}  // namespace citywalk
