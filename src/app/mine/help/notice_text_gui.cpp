#include "app/mine/help/notice_text_gui.hpp"

#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(NoticeTextGui);

void NoticeTextGui::Init() {
  BaseGui::Init();
  notice->Closed = {this, [this] { GuiManager::Instance->Close(this); }};
}

Task<> NoticeTextGui::OnInitDataStart(Scope& opening) {
  notice->SetTitle(args.Get<std::string>(0));
  notice->Open(args.Get<std::string>(1));
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
