#include "app/account/login_doc_gui.hpp"

#include "app/account/login_ctrl.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
HOST_COMPONENT(LoginDocGui);

void LoginDocGui::Loaded() {
  LoginCtrl& login = LoginCtrl::Instance();
  auto& refs = *Get<NodeRef>();
  EventTriggerListener::Get(*refs["Agree"]).OnClick.Add(&login, [&login](Node*) {
    login.SetIsAgree(!login.IsAgree());
  });
  for (std::string document : {"Law", "Privacy"})
    EventTriggerListener::Get(*refs[document]).OnClick.Add(&login, [&login, document](Node*) {
      login.OpenDocument(document);
    });
  login.OnAgree_Action = {this, &LoginDocGui::show};
  show();
}

void LoginDocGui::show() { tick->SetActive(LoginCtrl::Instance().IsAgree()); }

}  // namespace citywalk
