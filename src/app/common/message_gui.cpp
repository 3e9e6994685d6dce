#include "app/common/message_gui.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(MessageGui);

void MessageGui::Init() {
  BookProtocalGui::Init();
  footer_ = 136;
  OnClick("CallBtn", [] { TipManager::Instance->ShowPhone(); });
}

void MessageGui::SetArgs() {
  url_ = args.Get<std::string>(0, GeneralText::TextMessageUrl());
  titleStr_ = "在线客服";
}

// The button that led here was hidden meanwhile.
void MessageGui::OnDisappearStart() {
  BookProtocalGui::OnDisappearStart();
  PostNotification(NotificationName::HiddenChatShareBtn, {true});
}

}  // namespace citywalk
