#include "app/common/common_ctrl.hpp"

#include "app/town/area/lbs_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(CommonCtrl);

AnyValue CommonCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  static const std::map<std::string, const char*> relayed = {
      {CmdName::CheckNet, NotificationName::CheckNet},
      {CmdName::SetTouchEnable, NotificationName::SetTouchEnableEvent},
      {CmdName::SelfGuidedTour_ChangeCity, NotificationName::SelfGuidedTour_ChangeCity},
      {CmdName::SelfGuidedTour_ChangeScenic, NotificationName::SelfGuidedTour_ChangeScenic},
  };
  if (command == CmdName::SelfGuidedTour_ChangeScenic)
    LBSService::Instance->SetCurrCityScenic(args.Get<SharedScenic>(0));
  if (command == CmdName::RefreshPayRusult) showPurchase(args.Get<PayType>(0));
  if (command == CmdName::UpdateScenicsesList) updateScenicses(args.Get<UpdateScenicsesEvent>(0));
  if (auto found = relayed.find(command); found != relayed.end()) PostNotification(found->second, args);
  return {};
}

void CommonCtrl::showPurchase(PayType bought) {
  if (bought == PayType::ExplainPackage)
    CoreMgr().SendCommandIfThere(CtrlName::AwardCtrl, CmdName::Award_Refresh);
  CoreMgr().SendCommandIfThere(CtrlName::MineCtrl, CmdName::UpdateOrderSum);
}

// Without a list from the server "all" stands alone.
Task<> CommonCtrl::updateScenicses(UpdateScenicsesEvent wanted) {
  ScenicList list = co_await LBSService::Instance->GetScenicsByCity(wanted.CityCode);
  if (wanted.All) {
    if (!list) list.emplace();
    list->insert(list->begin(),
                 std::make_shared<CityScenicsDto>(CityScenicsDto{.id = -1, .name = "全部", .isOpen = true}));
  }
  PostNotification(NotificationName::UpdateScenicsesList, {wanted.CityCode, list});
}

}  // namespace citywalk
