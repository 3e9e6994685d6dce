#include "app/mine/account_gui.hpp"

#include "app/account/login_account.hpp"
#include "app/account/user_service.hpp"
#include "app/common/book_protocal_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"
#include "host/base/utf16.hpp"

namespace citywalk {
HOST_COMPONENT(AccountGui);

void AccountGui::Init() {
  BaseGui::Init();
  OnClick("DeleteMe", {this, &AccountGui::deleteMe});
}

Task<> AccountGui::OnInitDataStart(Scope& opening) {
  const std::string& name = SettingService::Instance->UserName();
  bool phone_itself = name == LoginAccountForAndroid().GetAccount();
  account->SetText(phone_itself ? "本机账号" : Masked(name));
  co_await BaseGui::OnInitDataStart(opening);
}

std::string AccountGui::Masked(const std::string& name) {
  int length = Utf16Length(name);
  if (length <= 3) return name;
  std::string masked(Utf16Cut(name, 3));
  masked.append(std::min(length, 7) - 3, '*');
  return masked + name.substr(Utf16Offset(name, std::min(length, 7)));
}

void AccountGui::deleteMe() {
  TipManager::Instance->ShowNewPop4(
      {.message = "1.当前账户无退款中和待使用项目才可申请注销；\n2."
                  "注销后，账户信息将被清空。\n\n点击下方的“申请注销”按钮 "
                  "，即表示您已阅读\n并同意<a href=Law><b><color=#295FFF>《注销协议》</color></b></a>",
       .title = GeneralText::PopTitle1,
       .ok = "申请注销",
       .okAction = {this, &AccountGui::confirm},
       .textAction = {this, &AccountGui::openDocument}});
}

void AccountGui::openDocument(const std::string& link) {
  if (link == "Law") GuiManager::Instance->Open<BookProtocalGui>({GeneralText::DeleteMeURL(), "注销协议", 3});
}

void AccountGui::confirm() {
  TipManager::Instance->ShowNewPop1({.message = "确定要注销账号吗？",
                                     .title = GeneralText::PopTitle1,
                                     .okAction = {UserService::Instance.Get(), &UserService::DeleteAccount}});
}

}  // namespace citywalk
