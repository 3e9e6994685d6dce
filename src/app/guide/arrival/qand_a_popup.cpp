#include "app/guide/arrival/qand_a_popup.hpp"

#include "framework/screens/event_trigger_listener.hpp"
#include "framework/text/filter_help.hpp"
#include "host/base/utf16.hpp"
#include "ui/input/on_enter.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(QandAPopup);
HOST_COMPONENT(SingleOption);

namespace {

// Chinese keyboards write blanks and full width.
std::string Plain(std::string_view text) {
  constexpr char32_t kWide = 0xFF00 - ' ', kWideBlank = 0x3000;
  std::string plain;
  while (!text.empty()) {
    const char* at = text.data();
    char32_t character = TakeCharacter(text);
    if (character > kWide + ' ' && character <= kWide + '~')
      plain += static_cast<char>(character - kWide);
    else if (character > ' ' && character != kWideBlank)
      plain.append(at, text.data());
  }
  return plain;
}

}  // namespace

void SingleOption::OnCreate() {
  EventTriggerListener::Get(node()).OnClick.Add(
      this, [this](Node*) { node().GetInParents<QandAPopup>()->OnClickSingleOption(optionName_); });
}

void SingleOption::SetData(const std::string& name, const std::string& value) {
  constexpr int kMost = 10;
  optionName_ = name;
  letter->SetText(name + ".");
  optionText->SetText(TextLineExtensions::AstrictText(value, kMost));
  IsSelected(false);
}

void SingleOption::IsSelected(bool chosen) {
  Get<Image>()->color = chosen ? selected : unselected;
  letter->color = optionText->color = chosen ? selectedInk : unselectedInk;
  node().Touch();
}

void QandAPopup::OnCreate() {
  TaskPanel::OnCreate();
  answerInput->onValueChanged.Add(
      this, [this](const std::string& text) { allowSubmit(!FilterHelp::IsBlank(text)); });
  OnEnter(*answerInput, {this, &QandAPopup::answer});
}

bool QandAPopup::choice() const {
  constexpr int kChoice = 5;
  return behavior().trigger_type == kChoice;
}

void QandAPopup::show(Scope& opening) {
  constexpr int kBesideInput = 130, kBesideOptions = 45;
  showTask(opening, choice() ? kBesideOptions : kBesideInput);
  questionText->SetText(behavior().question);
  answerInput->SetTextSilently("");
  answerInput->node().SetActive(!choice());
  itemList->node().SetActive(choice());
  chooseAnswer_.clear();
  if (choice()) showOptions();
  allowSubmit(false);

  const TriggerBehavior& quiz = behavior();
  if (arrival().Solved())
    Speak(opening, quiz.right_audio, quiz.letter_url, quiz.duration);
  else
    ask(opening);
}

void QandAPopup::showOptions() {
  Options options = behavior().options.value_or(Options());
  std::vector<std::pair<std::string, std::string>> offered = {
      {"A", options.A}, {"B", options.B}, {"C", options.C}, {"D", options.D}};
  std::erase_if(offered, [](auto& option) { return option.second.empty(); });
  itemList->Fill(offered, [](const std::pair<std::string, std::string>& option, Node& row) {
    row.Get<SingleOption>()->SetData(option.first, option.second);
  });
}

void QandAPopup::OnClickSingleOption(const std::string& letter) {
  chooseAnswer_ = letter;
  for (auto& row : itemList->GetItemList()) {
    auto& option = *row->Get<SingleOption>();
    option.IsSelected(option.Name() == letter);
  }
  allowSubmit(true);
}

void QandAPopup::submit() {
  const TriggerBehavior& quiz = behavior();
  if (Plain(choice() ? chooseAnswer_ : answerInput->Text()) != Plain(quiz.answer))
    return offerHint(quiz.feedback.empty() ? "<color=#555555>真可惜！你</color><color=#FF8305>答错了</color>"
                                             "<color=#555555>哦 是否获取更多信息提示？</color>"
                                           : quiz.feedback + " 是否获取更多信息提示？");
  solve();
  Speak(Tasks(), quiz.right_audio, quiz.letter_url, quiz.duration);
}

}  // namespace citywalk
