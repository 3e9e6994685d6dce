#pragma once
#include "app/lines/choosing/line_item_helper.hpp"
#include "app/shop/owned/package_itineraries_view.hpp"
#include "app/shop/records/package_tour_record_dto.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A package that the visitor has bought: what it contains, who guides, and its line, which opens on the map.
class SelfGuideTourRecordItem : public Component {
 public:
  void SetData(const SharedRecord& record, Scope& filling);

  void OnCreate() override;

 private:
  void showButtons();
  void onClickRoute();
  void openOrSwitchLine();
  void switchLine();
  void closeLine();
  void openContents();
  void openTheme();

  Ref<Label> tourName, timeText, players;
  Ref<PackageItinerariesView> itinerariesView;
  Ref<citywalk::Node> detailBtnGo, openGo, closeGo, resetBtn, lineDetailBtn, overdue;
  Ref<ItemList> contents;  // each thing that it contains, as long as the layout shows them
  FIELDS(SelfGuideTourRecordItem, Component, tourName, timeText, players, itinerariesView, detailBtnGo,
         openGo, closeGo, resetBtn, lineDetailBtn, overdue, contents)
  SharedRecord record_;
  std::optional<LineItemHelper> helper_;
};

}  // namespace citywalk
