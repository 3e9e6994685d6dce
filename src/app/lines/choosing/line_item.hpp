#pragma once
#include "app/lines/choosing/line_item_helper.hpp"
#include "host/drawing/raw_image.hpp"

namespace citywalk {

// One of the visitor's lines in their list: opens, closes and tells of it.
class LineItem : public Component {
 public:
  void SetData(int index, const SharedMyLine& line, Scope& filling);

  void OnCreate() override;

 private:
  void showProgress();
  void showButtons();
  void Choose_OnClick();
  void OpenOrSwitchLine();
  void SwitchLine();
  void CloseLine();
  void openDetail();
  bool isUnderWay() const;  // some of its stations are reached, some aren't
  bool isOwn() const;       // the visitor has put it together

  SharedMyLine myLineDto;
  std::optional<LineItemHelper> helper;

  Ref<Label> routeNameText, processText, introText, placeCountText, timeText, talentName, openText;
  Ref<Image> talentHeadImg;
  Ref<RawImage> cover;
  Ref<Node> talentInfo, openBtnGo, closeBtnGo, resetBtnGo, detailBtnGo;
  FIELDS(LineItem, Component, routeNameText, processText, introText, placeCountText, timeText, talentName,
         openText, talentHeadImg, cover, talentInfo, openBtnGo, closeBtnGo, resetBtnGo, detailBtnGo)
};

}  // namespace citywalk
