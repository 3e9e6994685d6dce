#include "framework/screens/figure_guides.hpp"

#include "framework/kernel/area.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
HOST_COMPONENT(FigureDetailGuide);
HOST_COMPONENT(AllFigureGuide);
HOST_COMPONENT(ArGuideMask);

void FigureDetailGuide::OnCreate() {
  NodeRef* nodes = Get<NodeRef>();
  if (!nodes) return;
  _guide1_ = (*nodes)["Guide1"];
  _guide2_ = (*nodes)["Guide2"];
  listen("Rect1", &FigureDetailGuide::Click1_Btn);
  listen("Rect2", &FigureDetailGuide::Click2_Btn);
}

void FigureDetailGuide::listen(const char* control, void (FigureDetailGuide::*handler)()) {
  if (auto node = (*Get<NodeRef>())[control]) EventTriggerListener::Get(*node).OnClick.Add(this, handler);
}

void FigureDetailGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  isPerson_ = data.Get<bool>(1, isPerson_);
}

void FigureDetailGuide::Click1_Btn() {
  if (_guide1_) _guide1_->SetActive(false);
  if (!isPerson_ || !_guide2_) return Click2_Btn();
  _guide2_->SetActive(true);
}

void FigureDetailGuide::Click2_Btn() {
  if (_guide2_) _guide2_->SetActive(false);
  CloseGuide();
}

void AllFigureGuide::OnCreate() {
  if (!GuideView1) return;
  GuideView1->SetActive(true);
  EventTriggerListener::Get(*GuideView1).OnClick.Add(this, &AllFigureGuide::Click1_Btn);
}

void AllFigureGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  if (GuideView1) pointAt(*GuideView1, data.Get<Node*>(1));
  if (!expGuidePos || area().HasExplorePoints()) return;
  expGuidePos->SetActive(false);
  expGuidePos->SetSize({0, 0});
}

void ArGuideMask::OnStart() {
  Core::Instance->AddObserver(NotificationName::ShowArGuideMaskEvent, {this, &ArGuideMask::ShowMask});
  EventTriggerListener::Get(node()).OnClick.Add(this, [this](Node*) { node().SetActive(false); });
  node().SetActive(false);
}

// Any other argument changes nothing.
void ArGuideMask::ShowMask(const Args& args) {
  ShowArGuideMaskEvent unchanged{.IsOpen = node().ActiveSelf()};
  node().SetActive(args.Get(0, unchanged).IsOpen);
}

}  // namespace citywalk
