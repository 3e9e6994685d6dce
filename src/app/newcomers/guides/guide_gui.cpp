#include "app/newcomers/guides/guide_gui.hpp"

#include "app/town/guide_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(GuideGui);

void GuideGui::Init() {
  BaseGui::Init();
  EndsByItself = true;
  AddObserver(NotificationName::Guide_SwitchGuideByType, {this, [this](const Args& args) {
                                                            if (!openGuide(args))
                                                              GuiManager::Instance->Close(this);
                                                          }});
  AddObserver(NotificationName::Guide_SetIndexByType,
              {this, [this](const Args& args) { setIndexByType(args.Get<GuideType>(0)); }});
}

// It covers the screen, so it doesn't stay without a page.
Task<> GuideGui::OnInitDataStart(Scope& opening) {
  if (!openGuide(args)) {
    LogWarning("no guide of the type {}", args.Get<int>(0));
    co_return GuiManager::Instance->Close(this);
  }
  co_await BaseGui::OnInitDataStart(opening);
}

// A way to the map or a dialogue may close the page that it explains.
void GuideGui::OnUpdate() {
  auto& page = GuideCtrl::Instance->Explained;
  if (page && (!page->node().ActiveInTree() || page->Leaving())) GuiManager::Instance->Close(this);
}

// The experience goes on under the pages that it leads to.
bool GuideGui::openGuide(const Args& args) {
  if (lastGuideView_ && lastGuideView_->GuideType != GuideType::Experience)
    lastGuideView_->node().SetActive(false);
  if (args.Empty()) return true;
  auto type = args.Get<GuideType>(0);
  setIndexByType(type);
  auto page = std::ranges::find_if(guideViewBases, [&](auto& each) { return each->GuideType == type; });
  if (page == guideViewBases.end()) return false;
  node().SetLast();  // the page that asks may have come over it
  lastGuideView_ = *page;
  if (!std::ranges::count(loadedViewBases_, *page)) {
    loadedViewBases_.push_back(*page);
    (*page)->InitGuide(args);
  }
  (*page)->ShowGuide(args);
  return true;
}

void GuideGui::setIndexByType(GuideType type) {
  Toggle* step = type == GuideType::PlayingMethod      ? step1.Get()
                 : type == GuideType::Map              ? step2.Get()
                 : type == GuideType::SimulationTravel ? step3.Get()
                                                       : nullptr;
  stepBottom->SetActive(step != nullptr);
  if (step) step->SetIsOn(true);
}

}  // namespace citywalk
