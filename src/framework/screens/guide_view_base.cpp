#include "framework/screens/guide_view_base.hpp"

#include "framework/screens/gui_manager.hpp"

namespace citywalk {

void GuideViewBase::ShowGuide(const Args& data) {
  SetData(data);
  node().SetActive(true);
}

void GuideViewBase::CloseGuide() {
  node().SetActive(false);
  GuiManager::Instance->Close("GuideGui");
}

}  // namespace citywalk
