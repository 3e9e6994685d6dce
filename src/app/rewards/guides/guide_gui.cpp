#include "app/rewards/guides/guide_gui.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(GuideGui);
HOST_COMPONENT(GuideStepView);

void GuideStepView::SetIndexByType(GuideType type) {
  Toggle* step = type == GuideType::PlayingMethod      ? Step1
                 : type == GuideType::Map              ? Step2
                 : type == GuideType::SimulationTravel ? Step3
                                                       : nullptr;
  node().SetActive(step);
  if (step) step->SetIsOn(true);
}

void GuideGui::Init() {
  BaseGui::Init();
  AddObserver(NotificationName::Guide_SwitchGuideByType, {this, [this](const Args& args) {
                                                            if (!openGuide(args))
                                                              GuiManager::Instance->Close(this);
                                                          }});
  AddObserver(NotificationName::Guide_SetIndexByType,
              {this, [this](const Args& args) { stepBottom->SetIndexByType(args.Get<GuideType>(0)); }});
}

// Without its page it would only stand in the way.
Task<> GuideGui::OnInitDataStart(Scope& opening) {
  if (!openGuide(args)) co_return GuiManager::Instance->Close(this);
  co_await BaseGui::OnInitDataStart(opening);
}

bool GuideGui::openGuide(const Args& args) {
  if (lastGuideView && lastGuideView->GuideType != GuideType::Experience)
    lastGuideView->node().SetActive(false);
  if (args.Empty()) return true;
  auto type = args.Get<GuideType>(0);
  stepBottom->SetIndexByType(type);
  for (auto& child : pages->Children()) {
    auto* page = child->Get<GuideViewBase>();
    if (!page || page->GuideType != type) continue;
    lastGuideView = page;
    if (loadedViewBases.insert(type).second) page->InitGuide(args);
    page->ShowGuide(args);
    return true;
  }
  return false;
}

// A page's first control ends it or leads on.
citywalk::Node* GuideGui::BackButton() const {
  if (!lastGuideView) return nullptr;
  auto controls = lastGuideView->node().GetBelow<EventTriggerListener>(false);
  return controls.empty() ? nullptr : &controls.front()->node();
}

}  // namespace citywalk
