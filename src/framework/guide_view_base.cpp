#include "framework/guide_view_base.hpp"

#include "framework/gui_manager.hpp"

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
