#include "app/town/guide_ctrl.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(GuideCtrl);

void GuideCtrl::OnCreate() { Instance = this; }

void GuideCtrl::EndTutorial() { EnableMapGuide = EnableTravelGuide = NoviceGuide = false; }

// Marked first: whoever leaves the app in the middle of it has seen it. Another page may have come meanwhile.
void GuideCtrl::ShowOnce(BaseGui& page, GuideType type, const Args& further) {
  if (GuiManager::Instance->Front() != &page || !SettingService::Instance->SetGuideComplete(type)) return;
  Show(type, further);
  if (Instance) Instance->Explained = page;
}

void GuideCtrl::Show(GuideType type, const Args& further) {
  Args args{type};
  for (int i = 0; i < further.Count(); ++i) args.Add(further[i]);
  Core::Instance->SendCommandIfThere(CtrlName::GuideCtrl, CmdName::Guide_OpenByType, args);
}

AnyValue GuideCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::Guide_ExperienceEnd) PostNotification(NotificationName::Guide_ExperienceEnd, args);
  if (command != CmdName::Guide_OpenByType) return {};
  Explained = nullptr;
  if (GuiManager::Instance->GetGuiOpen("GuideGui"))
    PostNotification(NotificationName::Guide_SwitchGuideByType, args);
  else
    GuiManager::Instance->Open("GuideGui", args);
  return {};
}

}  // namespace citywalk
