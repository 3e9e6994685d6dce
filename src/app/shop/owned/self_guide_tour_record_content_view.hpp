#pragma once
#include "app/shop/owned/package_itineraries_view.hpp"
#include "app/shop/records/package_tour_record_dto.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// What a bought package holds: who guides it from where, its line, and each thing that it contains.
class SelfGuideTourRecordContentView : public Component {
 public:
  void Show(const SharedRecord& record, Scope& filling);

  void OnCreate() override;

 private:
  void openTheme();

  Ref<PackageItinerariesView> itinerariesView;
  Ref<Node> lineDetailBtn;
  Ref<ItemList> contents;  // as long as the layout shows them
  FIELDS(SelfGuideTourRecordContentView, Component, itinerariesView, lineDetailBtn, contents)
  int lineId_ = 0, userLineId_ = 0;
};

}  // namespace citywalk
