#pragma once
#include "app/town/records/figure_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "ui/lists/loop_list.hpp"

namespace citywalk {

// Lets the visitor leaf through their cards and show one to somebody.
class RoleDialogEvidenceSelect : public BaseComponent {
 public:
  void Init(std::vector<SharedFigure> datas);
  void CloseSelf() { node().SetActive(false); }
  SharedFigure Current() const;  // none without cards

  Callback<const SharedFigure&> onSelectEvidence;
  Callback<> onCloseSelf;  // without a choice

  void OnCreate() override;

 private:
  Ref<Node> sureBtn, closeBtn;
  Ref<LoopList> loopList;
  FIELDS(RoleDialogEvidenceSelect, BaseComponent, sureBtn, closeBtn, loopList)
  std::vector<SharedFigure> datas_;
};

}  // namespace citywalk
