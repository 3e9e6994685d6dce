#include "app/mine/message_gui.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(MessageGui);

// The server has a page of its own when the settings name none.
void MessageGui::SetArgs() {
  std::string own = GeneralText::TextMessageUrl();
  url_ = args.Get<std::string>(0, own.empty() ? GeneralText::staticPageUrl() + "service-chat" : own);
  titleStr_ = "在线客服";
}

// The button that led here comes back.
void MessageGui::OnDisappearStart() {
  BookProtocalGui::OnDisappearStart();
  PostNotification(NotificationName::HiddenChatShareBtn, {true});
}

}  // namespace citywalk
