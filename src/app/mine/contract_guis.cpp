#include "app/mine/contract_guis.hpp"

#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(LawGui);
HOST_COMPONENT(PrivacyContractGui);
HOST_COMPONENT(ServerContractGui);

void LawGui::SetArgs() {
  url_ = GeneralText::LawURL();
  titleStr_ = "用户协议";
}

void PrivacyContractGui::SetArgs() {
  url_ = GeneralText::PrivacyURL();
  titleStr_ = "隐私政策";
}

void ServerContractGui::SetArgs() {
  url_ = GeneralText::AgreementURL();
  titleStr_ = "服务协议";
}

}  // namespace citywalk
