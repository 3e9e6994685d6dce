#pragma once
#include "app/guide/arrival/task_panel.hpp"
#include "host/controls/input_field.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// One of the answers to choose from.
class SingleOption : public Component {
 public:
  void SetData(const std::string& name, const std::string& value);
  void IsSelected(bool chosen);
  const std::string& Name() const { return optionName_; }

  void OnCreate() override;

 private:
  Ref<Label> letter, optionText;
  Color selected, unselected, selectedInk, unselectedInk;
  FIELDS(SingleOption, Component, letter, optionText, selected, unselected, selectedInk, unselectedInk)
  std::string optionName_;
};

// A question that is answered by typing or by a choice.
class QandAPopup : public TaskPanel {
 public:
  void OnClickSingleOption(const std::string& letter);

  void OnCreate() override;

 private:
  void show(Scope& opening) override;
  void submit() override;
  bool choice() const;
  void showOptions();

  Ref<Label> questionText;
  Ref<InputField> answerInput;
  Ref<ItemList> itemList;
  FIELDS(QandAPopup, TaskPanel, questionText, answerInput, itemList)
  std::string chooseAnswer_;
};

}  // namespace citywalk
