#pragma once
#include "app/story/dialogue/role_dialog_evidence_select.hpp"
#include "app/town/records/dialogues.hpp"
#include "framework/screens/base_component.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

using SharedOption = std::shared_ptr<OptionDto>;

// What the visitor can say after the last line of a dialogue.
class RoleDialogOptionsSelect : public BaseComponent {
 public:
  bool Init(const std::vector<SharedOption>& itemDtos);  // false when none is offered now
  void ResetSelf();
  float Height();

  Callback<int> ToDialog;  // the dialogue that follows
  Callback<> CompleteDialog;

 private:
  void choose(const OptionTriggerEventDto& event);
  void askForEvidence(const OptionTriggerEventDto& event);
  void goOn(int dialog);

  Ref<ItemList> itemList;
  Ref<RoleDialogEvidenceSelect> evidencsCtrl;  // the card that answers
  FIELDS(RoleDialogOptionsSelect, BaseComponent, itemList, evidencsCtrl)
};

}  // namespace citywalk
