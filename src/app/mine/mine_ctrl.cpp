#include "app/mine/mine_ctrl.hpp"

#include "app/map/location/map_service.hpp"
#include "app/shop/service/order_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(MineCtrl);

void MineCtrl::OnCreate() {
  AddObserver(NotificationName::Collection_RefreshList, {this, [this](const Args&) { updateOrderSum(); }});
}

AnyValue MineCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::UpdateOrderSum) updateOrderSum();
  if (command == CmdName::UpdateSetting) updateSetting(args);
  if (command == CmdName::SendTravelReport) PostNotification(CmdName::SendTravelReport, args);
  return {};
}

Task<> MineCtrl::updateOrderSum() {
  auto sums = co_await OrderService::Instance->GetOrderSum();
  if (!sums) co_return;
  PostNotification(NotificationName::UpdateOrderSum, {*sums});
  PostNotification(NotificationName::UpdatePackageUseSum, {sums->wait_use});
  PostNotification(NotificationName::UpdateCollectSum, {sums->user_favorite_count});
}

void MineCtrl::updateSetting(const Args& args) {
  auto& settings = *SettingService::Instance;
  switch (args.Get<SettingType>(0)) {
    case SettingType::Music:
      settings.SetMusicVolume(args.Get<float>(1));
      break;
    case SettingType::BackMusic:
      settings.SetBackMusicVolume(args.Get<float>(1));
      break;
    case SettingType::Voice:
      settings.SetAudioVolume(args.Get<float>(1));
      break;
    case SettingType::Shake:
      settings.SetShake(args.Get<bool>(1));
      break;
    case SettingType::Remind:
      settings.SetRemind(args.Get<bool>(1));
      MapService::Instance->TellFindAgain();
      break;
    default:
      return;
  }
  PostNotification(NotificationName::UpdateSetting, args);
}

}  // namespace citywalk
