#pragma once
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// What a popup says and does. Actions may be absent.
struct PopText {
  std::string message;
  std::string title;
  std::optional<std::string> ok;  // "确认" unless given; "确定注销" in layout 4
  std::string cancle = "取消";
  Callback<> okAction;
  Callback<> cancleAction;
  Callback<const std::string&> textAction;  // a link in the message was tapped
  bool open = false;                        // stays after the confirm button
  std::string messageColor = "555555";      // empty: the label's own
  std::string subtitle;                     // layout 3 only
  bool closeShow = false;                   // layout 2 only: with the cancel button
};

// One of the four popups.
class ShowPop : public BaseComponent {
 public:
  void ShowMessage(int layout, PopText text);
  void ShowMessage1(PopText text) { ShowMessage(1, std::move(text)); }
  void ShowMessage2(PopText text) { ShowMessage(2, std::move(text)); }
  void ShowMessage3(PopText text) { ShowMessage(3, std::move(text)); }
  void ShowMessage4(PopText text) { ShowMessage(4, std::move(text)); }
  void OnOkClick();
  void OnCancleClick();
  void OnBackKey();
  bool CanCancel() const { return cancleBtn && cancleBtn->ActiveInTree(); }
  void textAction_Click(const std::string& link);

  void Loaded() override;

 private:
  static constexpr float deltaHeight = 468;  // of the frame beside the message

  Ref<Node> frame, okBtn, cancleBtn;
  Ref<Label> displayTitle, displayText2, okText, cancleText;
  Ref<LinkLabel> displaySubTitle, displayText;
  FIELDS(ShowPop, BaseComponent, frame, okBtn, cancleBtn, displayTitle, displayText2, okText, cancleText,
         displaySubTitle, displayText)
  PopText shown_;
};

}  // namespace citywalk
