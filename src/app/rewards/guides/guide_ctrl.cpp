#include "app/rewards/guides/guide_ctrl.hpp"

#include "app/rewards/guides/guide_gui.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(GuideCtrl);

AnyValue GuideCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::Guide_ExperienceEnd) PostNotification(NotificationName::Guide_ExperienceEnd, args);
  if (command != CmdName::Guide_OpenByType || !Interrupts) return {};
  if (GuiManager::Instance->GetGuiOpen("GuideGui"))
    PostNotification(NotificationName::Guide_SwitchGuideByType, args);
  else
    GuiManager::Instance->Open<GuideGui>(args);
  return {};
}

void GuideCtrl::PlayedBy(std::string_view journey) {
  Interrupts = false;
  for (const char* name : {" GuideGui", " NoviceGuideGui", " ActivityShowGui"})
    Interrupts = Interrupts || journey.find(name) != journey.npos;
}

void GuideCtrl::ShowOnce(GuideType type, std::initializer_list<AnyValue> more) {
  if (!Interrupts || !SettingService::Instance->SetGuideComplete(type)) return;
  Args args{type};
  for (auto& value : more) args.Add(value);
  Core::Instance->SendCommand(CtrlName::GuideCtrl, CmdName::Guide_OpenByType, args);
}

}  // namespace citywalk
