#pragma once
#include <span>

#include "app/shop/records/condition_data.hpp"
#include "framework/screens/base_component.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A panel over a list: for each condition one of some chips.
class SelfGuideScreeningView : public BaseComponent {
 public:
  using Choices = std::map<std::string, int>;  // by condition; 0: none
  // Titles go with the conditions by their place.
  void Init(std::span<const ConditionKey> keys, const std::vector<ConditionData>& conditions);
  void Reset();
  void Show();
  void Hide();

  Choices PlayIdMap;
  Callback<const Choices&> RefreshView, CloseView;  // confirmed; closed in any way

  void OnCreate() override;

 private:
  void drawChip(const std::string& key, int option, const std::string& name, Node& chip);

  Ref<ItemList> conditionList;
  Ref<Node> resetBtnGo, sureBtnGo, maskGo;
  FIELDS(SelfGuideScreeningView, BaseComponent, conditionList, resetBtnGo, sureBtnGo, maskGo)
};

}  // namespace citywalk
