#include "app/rewards/walk/novice_exp_guide.hpp"

#include "app/common/common_service.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceExpGuide);

void NoviceExpGuide::SetData(const Args& data) {
  PointingGuide::SetData(data);
  target_ = data.Get<citywalk::Node*>(1);
}

Task<> NoviceExpGuide::finish() {
  auto& settings = *SettingService::Instance;
  bool earned = settings.IsGuideComplete(GuideType::SimulationTravel) &&
                !settings.IsGuideComplete(GuideType::ReceiveAward);
  if (earned && co_await CommonService::Instance->GetNoviceAward())
    settings.SetGuideComplete(GuideType::ReceiveAward);
  CloseGuide();
}

}  // namespace citywalk
