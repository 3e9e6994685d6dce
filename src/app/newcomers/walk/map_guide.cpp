#include "app/newcomers/walk/map_guide.hpp"

#include "app/account/user_service.hpp"
#include "app/map/location/map_service.hpp"
#include "app/newcomers/walk/tutorial.hpp"
#include "app/town/guide_ctrl.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(MapGuide);
HOST_COMPONENT(SwitchMapGuide);

namespace {
constexpr size_t kCloser = 1;  // this step shows the map at its largest
}

void MapGuide::InitGuide(const Args&) {
  for (size_t i = 0; i < steps.size(); ++i) OnTap(*this, *steps[i], {this, [this, i] { show(i + 1); }});
  OnTap(*this, *jumpBtn, {this, &MapGuide::goOn}, "exit");
  OnTap(*this, *closeBtn, {this, [this] { closeView->Open(); }});
  closeView->EnsureCloseOnClick = {this, &MapGuide::CloseGuide};
}

// The map asks again whenever it has loaded something.
void MapGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  jumpBtn->SetActive(!GuideCtrl::Instance->NoviceGuide);
  if (!std::exchange(running_, true)) show(0);
}

void MapGuide::show(size_t step) {
  if (step == steps.size()) return finish();
  for (size_t i = 0; i < steps.size(); ++i) steps[i]->SetActive(i == step);
  Core& core = *Core::Instance;
  if (step == 0) core.PostNotification(NotificationName::ScaleMapToAMin);
  if (step == kCloser) core.PostNotification(NotificationName::ScaleMapToAMax);
}

void MapGuide::finish() {
  SettingService::Instance->SetGuideComplete(GuideType::Map);
  goOn();
}

void MapGuide::goOn() {
  GuideCtrl& guides = *GuideCtrl::Instance;
  if (guides.NoviceGuide || SettingService::Instance->IsGuideComplete(GuideType::SimulationTravel) ||
      UserService::Instance->IsVisitor(false))
    return CloseGuide();
  ResetGuide();
  guides.EnableMapGuide = false;
  GuideCtrl::Show(GuideType::SimulationTravel);
}

void MapGuide::ResetGuide() {
  running_ = false;
  for (auto& step : steps) step->SetActive(false);
}

void MapGuide::CloseGuide() {
  ResetGuide();
  GuideViewBase::CloseGuide();
  Tutorial::End();
}

void SwitchMapGuide::OnCreate() { OnTap(*this, *clickBg, {this, &SwitchMapGuide::CloseGuide}); }

// Marked only now: whoever leaves the app in the middle of it still doesn't know how to come closer. In the
// tutorial it leads on.
void SwitchMapGuide::CloseGuide() {
  SettingService::Instance->SetGuideComplete(GuideType::SwitchMap);
  GuideViewBase::CloseGuide();
  if (!GuideCtrl::Instance->EnableMapGuide) return;
  MapService& map = *MapService::Instance;
  if (!SettingService::Instance->IsGuideComplete(GuideType::Map) && !map.ExploreDtos().empty())
    return GuideCtrl::Show(GuideType::Map);
  if (!std::exchange(LineService::Instance->ShowRouteGuide, false) || map.LineSiteDtos().empty()) return;
  Core::Instance->PostNotification(NotificationName::ScaleMapToAMin);
  GuideCtrl::Show(GuideType::StartJourney, {LineService::Instance->GetFirstNoCompleteSite()});
}

}  // namespace citywalk
