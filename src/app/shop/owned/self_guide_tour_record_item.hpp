#pragma once
#include "app/lines/choosing/line_item_helper.hpp"
#include "app/shop/owned/self_guide_tour_record_content_view.hpp"

namespace citywalk {

// A package that the visitor has bought: its line opens on the map.
class SelfGuideTourRecordItem : public Component {
 public:
  void SetData(const SharedRecord& record, Scope& filling);

  void OnCreate() override;

 private:
  void showButtons();
  void onClickRoute();
  void openOrSwitchLine();
  void switchLine();
  Task<> goOn();
  void closeLine();
  void openContents();

  Ref<Label> tourName, timeText, players;
  Ref<Node> detailBtnGo, openGo, closeGo, resetBtn, overdue;
  FIELDS(SelfGuideTourRecordItem, Component, tourName, timeText, players, detailBtnGo, openGo, closeGo,
         resetBtn, overdue)
  SharedRecord record_;
  std::optional<LineItemHelper> helper_;
};

}  // namespace citywalk
