#include "app/account/login_prvacy_policy_view.hpp"

#include "app/account/login_ctrl.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(LoginPrvacyPolicyView);

void LoginPrvacyPolicyView::Loaded() {
  auto on_click = [&](const char* path, auto handler) {
    EventTriggerListener::Get(*node().Find(path)).OnClick.Add(this, handler);
  };
  on_click("Image/AgreeBtn", [this](Node*) { agree(); });
  on_click("Image/DisAgree", [](Node*) { host().Quit(); });
  on_click("Image/Text (1)/LawBtn", [](Node*) { LoginCtrl::Instance().OpenDocument("Law"); });
  on_click("Image/Text (1)/PrivacyBtn", [](Node*) { LoginCtrl::Instance().OpenDocument("Privacy"); });
}

void LoginPrvacyPolicyView::agree() {
  SettingService::Instance->SetGuideComplete(GuideType::PrvacyPermit);
  LoginCtrl::Instance().SetIsAgree(true);
  node().SetActive(false);
}

}  // namespace citywalk
