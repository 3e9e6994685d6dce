#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "records/help.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

class AnswerPage : public SheetPanel {
 public:
  void SetView(const HelpInfoDto& helpInfo);

 private:
  Ref<Label> answerText;
  FIELDS(AnswerPage, SheetPanel, answerText)
};

class QuestionItem : public Component {
 public:
  void SetData(int index, const HelpInfoDto& question);

 private:
  Ref<Label> indexText, questionText;
  FIELDS(QuestionItem, Component, indexText, questionText)
};

// What visitors often ask, in three tabs, and the way to customer service.
class HelpGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void OnDisappearStart() override;

 private:
  Task<> show(Scope& showing, int tab);

  Ref<ToggleGroupPanel> kinds;
  Ref<ItemList> questions;
  Ref<AnswerPage> answerPage;
  Ref<ListNote> empty;
  FIELDS(HelpGui, BaseGui, kinds, questions, answerPage, empty)
  std::array<std::optional<std::vector<HelpInfoDto>>, 3> infos_;  // of each tab, once they are there
  Scope showing_{*this};
  Task<> shown_;
};

}  // namespace citywalk
