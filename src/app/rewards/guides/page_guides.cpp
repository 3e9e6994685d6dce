#include "app/rewards/guides/page_guides.hpp"

#include "app/guide/arrival/arrive_remind_gui.hpp"
#include "app/points/layers/click_poi_dto.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/utils/engine_utils.hpp"

namespace citywalk {
HOST_COMPONENT(MineGuide);
HOST_COMPONENT(PlayPackageGuide);
HOST_COMPONENT(ArriveRemindGuide);
HOST_COMPONENT(RouteGuide);

void MineGuide::OnCreate() { OnTap(*this, *clickBg, {this, &MineGuide::CloseGuide}); }

void MineGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  target_ = data.Get<citywalk::Node*>(1);
}

void MineGuide::OnUpdate() {
  if (target_) rect->SetPosition(target_->Position());
}

void PlayPackageGuide::SetData(const Args& data) {
  MineGuide::SetData(data);
  route_ = data.Get<citywalk::Node*>(2);
}

void PlayPackageGuide::OnUpdate() {
  MineGuide::OnUpdate();
  if (route_) openGuideTransform->SetPosition(route_->Position());
}

void ArriveRemindGuide::OnCreate() { OnTap(*this, *rect, {this, &ArriveRemindGuide::click}); }

void ArriveRemindGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  arriveRemindGui = data.Get<ArriveRemindGui*>(1);
  isExperience = data.Get<bool>(2);
}

// In an experience its page goes on.
void ArriveRemindGuide::click() {
  auto* arrival = dynamic_cast<ArriveRemindGui*>(arriveRemindGui.Get());
  if (!arrival) return CloseGuide();
  node().SetActive(false);
  if (!isExperience) CloseGuide();
  arrival->ExploreBtn_OnClick();
}

void RouteGuide::OnCreate() { OnTap(*this, *clickBg, {this, &RouteGuide::startGuide}); }

void RouteGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  lineSite = data.Get<SharedSite>(1);
  if (lineSite) setPos();
}

// Beyond the screen's edge the finger stays in the middle.
void RouteGuide::setPos() {
  auto place = EngineUtils::ToVector2(lineSite->PosInMapUI());
  if (!place) return;
  glm::vec2 half = node().Size() / 2.0f;
  bool seen = std::abs(place->x) <= half.x && std::abs(place->y) <= half.y;
  auto& lines = *LineService::Instance;
  bool several = lines.IsMutiPlay();
  guidePos->SetActive(!several);
  guideMutilBtn->SetActive(several && lines.RoleId != 0);
  for (auto& finger : {guidePos, guideMutilBtn})
    finger->SetLocalPosition(seen ? glm::vec3(*place, 0) : glm::vec3(0));
}

void RouteGuide::startGuide() {
  CloseGuide();
  if (lineSite)
    ClickPoi({.itemType = PointType::Site,
              .itemId = lineSite->tourism_site_id,
              .siteOpenPop = false,
              .maxMapLevel = false});
}

}  // namespace citywalk
