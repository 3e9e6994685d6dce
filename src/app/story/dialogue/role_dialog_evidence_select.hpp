#pragma once
#include "app/ar/explore/figure_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"
#include "ui/lists/loop_list.hpp"

namespace citywalk {

class RoleDialogSingleEvidence : public Component {
 public:
  void Show(const SharedFigure& card, Scope& filling);

 private:
  Ref<Image> iconImg;
  Ref<Label> nameText, introText;
  FIELDS(RoleDialogSingleEvidence, Component, iconImg, nameText, introText)
  Texture2DCacheTools::Names cachedTextures_;
};

// Lets the visitor leaf through their cards and show one to somebody.
class RoleDialogEvidenceSelect : public BaseComponent {
 public:
  void Init(std::vector<SharedFigure> datas);
  void CloseSelf() { node().SetActive(false); }
  SharedFigure Current() const;  // none without cards

  Callback<const SharedFigure&> onSelectEvidence;
  Callback<> onCloseSelf;       // without a choice
  Callback<> refreshCurFigure;  // another card is in view

  void OnCreate() override;

 private:
  void leaf(void (LoopList::*move)());

  Ref<citywalk::Node> leftArrowBtn, rightArrowBtn, sureBtn, closeBtn;
  Ref<LoopList> loopList;
  FIELDS(RoleDialogEvidenceSelect, BaseComponent, leftArrowBtn, rightArrowBtn, sureBtn, closeBtn, loopList)
  std::vector<SharedFigure> datas_;
};

}  // namespace citywalk
