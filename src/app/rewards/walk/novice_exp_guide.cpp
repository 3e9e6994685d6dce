/*
 * Claims the newcomer's award on a tap if the sample was earned, records it only when the claim
 * succeeds, and closes the guide either way.
 */
#include "app/rewards/walk/novice_exp_guide.hpp"

#include "app/common/common_service.hpp"
#include "app/rewards/walk/tutorial.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceExpGuide);

Task<> NoviceExpGuide::finish() {
  if (Tutorial::HasEarned() && co_await CommonService::Instance->GetNoviceAward())
    SettingService::Instance->SetGuideComplete(GuideType::ReceiveAward);
  CloseGuide();
}

}  // namespace citywalk
