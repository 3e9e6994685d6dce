#include "app/newcomers/guides/hint_center_gui.hpp"

#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(HintCenterGui);

void HintCenterGui::Init() {
  BaseGui::Init();
  for (auto* button : {"CloseBtn1", "CloseBtn2", "CloseBtn3", "CloseBtn4"})
    OnClick(button, {this, [this] { GuiManager::Instance->ReleaseGui(this); }});
}

void HintCenterGui::SetArgs() {
  auto type = args.Get<HintType>(0);
  headSetHint->SetActive(type == HintType::HeadSetHint);
  playingMethod->SetActive(type == HintType::PlayingMethod);
}

}  // namespace citywalk
