#include "app/points/windows/virtual_arrive_btn.hpp"

#include "app/main/main_gui.hpp"
#include "app/map/location/location_manager.hpp"
#include "app/map/location/map_service.hpp"
#include "app/points/windows/poi_base_view.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(VirtualArriveBtn);

namespace {

constexpr std::chrono::minutes kCooling{10};

// More than that is left only where the clock was set back.
auto Left() {
  auto left = SettingService::Instance->PoiVirtualArriveColdTime() - host().Clock.Today();
  return left > kCooling ? left.zero() : left;
}

}  // namespace

void VirtualArriveBtn::SetIsComplete(bool isComplete, PoiBaseView* view) {
  node().SetActive(!isComplete);
  poiBaseView_ = view;
  arriveText->SetText(!view->IsThere() && Left() > Left().zero() ? "冷却中" : "虚拟抵达");
  OnRowTap(*this, node(), [this] { toPoint(); });
}

// Who stands there already has only put its page off, which costs no time.
void VirtualArriveBtn::toPoint() {
  if (poiBaseView_ && poiBaseView_->IsThere()) return poiBaseView_->Arrive();
  auto nearby = MapService::Instance->GetNearbyCenter();
  if (nearby == NearbyCenterType::Unreachable) return TipManager::Tell("当前不在景区");
  if (nearby == NearbyCenterType::NoGps)
    return LocationManager::Instance().TellUnknown("没有检测到GPS信息，请检查配置");
  if (auto left = Left(); left > left.zero())
    return TipManager::Tell(
        fmt::format("需等{}分钟可再次操作", std::chrono::ceil<std::chrono::minutes>(left).count()));
  TipManager::Instance->ShowNewPop1(
      {.message = "若暂时无法点亮点位，可选择主动触发，等10分钟后才能再次操作，您确定要虚拟抵达吗？",
       .title = GeneralText::PopTitle1,
       .ok = "确定触发",
       .cancle = "我再想想",
       .okAction = {this, &VirtualArriveBtn::arrive}});
}

// While they were asked, their position may have reached it.
void VirtualArriveBtn::arrive() {
  if (!poiBaseView_ || poiBaseView_->IsThere()) return;
  MainGui::Instance->ShowRoots(true);
  SettingService::Instance->SetPoiVirtualArriveColdTime(host().Clock.Today() + kCooling);
  poiBaseView_->Arrive();
}

}  // namespace citywalk
