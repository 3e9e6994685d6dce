#include "framework/feedback/show_pop.hpp"

#include "framework/screens/event_trigger_listener.hpp"
#include "framework/text/line_breaks.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"
#include "host/layout/arranger.hpp"

namespace citywalk {
HOST_COMPONENT(ShowPop);

namespace {

std::string Colored(const PopText& text) {
  std::string shown = text.message;
  if (!text.messageColor.empty())
    shown = fmt::format("<color=#{}>{}</color>", text.messageColor, text.message);
  return WithLineBreaks(shown);
}

void SetText(Label* label, const std::string& text) {
  if (label) label->SetText(text);
}

}  // namespace

void ShowPop::Loaded() {
  if (okBtn) EventTriggerListener::Get(*okBtn).OnClick.Add(this, &ShowPop::OnOkClick);
  if (cancleBtn) EventTriggerListener::Get(*cancleBtn).OnClick.Add(this, &ShowPop::OnCancleClick);
  if (displayText) displayText->onLinkClick.Add(this, &ShowPop::textAction_Click);
}

void ShowPop::ShowMessage(int layout, PopText text) {
  shown_ = std::move(text);
  host().Input.Renew(node());
  SetText(displayTitle, shown_.title);
  if (layout == 3) SetText(displaySubTitle, shown_.subtitle);
  SetText(displayText, layout == 4 ? shown_.message : Colored(shown_));
  std::string ok = shown_.ok.value_or(layout == 4 ? "确定注销" : "确认");
  SetText(okText, ok);
  if (layout == 2) {
    if (okBtn) okBtn->SetActive(!ok.empty());
    if (cancleBtn && cancleBtn->Parent()) cancleBtn->Parent()->SetActive(shown_.closeShow);
  } else {
    SetText(cancleText, shown_.cancle);
  }
  if (layout == 4 || !frame || !displayText) return;
  LayOutNow(node());
  constexpr float kButton = 144;  // with the space below
  bool answered = okBtn && okBtn->ActiveSelf();
  frame->SetHeight(displayText->node().Height() + deltaHeight - (answered ? 0 : kButton));
}

void ShowPop::OnOkClick() {
  auto action = shown_.okAction;
  node().SetActive(shown_.open);
  action();
}

void ShowPop::OnCancleClick() {
  auto action = shown_.cancleAction;
  node().SetActive(false);
  action();
}

// Where only the cancel button does something, as in "stay" or "leave", it means the other one. A single
// button is tapped, unless there is something to do without it; a popup without any stays.
void ShowPop::OnBackKey() {
  bool cancels = CanCancel() ? !shown_.cancleAction || shown_.okAction : bool(shown_.cancleAction);
  if (cancels)
    OnCancleClick();
  else if (okBtn && okBtn->ActiveInTree())
    OnOkClick();
}

void ShowPop::textAction_Click(const std::string& link) {
  auto action = shown_.textAction;
  node().SetActive(false);
  action(link);
}

}  // namespace citywalk
