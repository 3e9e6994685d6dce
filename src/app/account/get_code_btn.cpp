#include "app/account/get_code_btn.hpp"

#include "app/account/user_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/utils.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(GetCodeBtn);

void GetCodeBtn::OnCreate() { QtButton->OnClick = {this, &GetCodeBtn::onClick}; }

// A clock that was set back doesn't lengthen the wait.
int GetCodeBtn::secondsLeft() const {
  if (!startTime_) return 0;
  auto passed = std::chrono::duration<double>(host().Clock.Today() - *startTime_).count();
  return passed < 0 ? 0
                    : std::max(0, static_cast<int>(std::ceil(PublicDefine::RequestCodeInterval - passed)));
}

void GetCodeBtn::OnUpdate() {
  int left = secondsLeft();
  if (startTime_) QtButton->SetText(left > 0 ? fmt::format("再次发送({})", left) : "再次发送");
  SetActive(left == 0 && !asking_ && Utils::IsMobilePhone(userName_));
}

void GetCodeBtn::onClick(Node*, bool isActive) {
  if (isActive && ClickableCondition()) ClickAction();
}

bool GetCodeBtn::ClickableCondition() {
  if (userName_.empty()) return false;
  if (Utils::IsMobilePhone(userName_)) return secondsLeft() == 0 && !asking_;
  TipManager::Instance->Toast("手机号码输入不符合规范");
  return false;
}

Task<> GetCodeBtn::requestCode(std::string phone) {
  asking_ = true;
  bool reached = co_await UserService::Instance->IsClient();
  bool sent = reached && co_await UserService::Instance->RequestVerificationCode(phone);
  asking_ = false;
  if (!reached) TipManager::Instance->Toast(GeneralText::NetFailTip);
  if (!sent) co_return;
  TipManager::Instance->Toast("验证码已发送.");
  startTime_ = host().Clock.Today();
}

}  // namespace citywalk
