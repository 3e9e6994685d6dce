#include "ui/choices/toggle_group_panel.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/base/log.hpp"

namespace citywalk {
HOST_COMPONENT(ToggleGroupPanel);
HOST_COMPONENT(ToggleGroupCtr);

void ToggleGroupPanel::Init() {
  for (auto& view : PanelViews) {
    view.Toggle->onValueChanged.Add(this, [this, &view](bool on) { SetTableViewActive(view, on); });
    InitToggleCallback(view.ToggleType, view);
    EventTriggerListener::Get(*view.Toggle->node().Parent()).OnClick.Add(this, &ToggleGroupPanel::tapped);
  }
}

void ToggleGroupPanel::InitExtraToViewDic() {
  extraToView.clear();
  for (auto& view : PanelViews) extraToView[view.ExtraData] = &view;
}

ToggleGroupPanel::View* ToggleGroupPanel::find(ToggleType type) {
  auto found = std::ranges::find(PanelViews, type, &View::ToggleType);
  return found == PanelViews.end() ? nullptr : &*found;
}

ToggleGroupPanel::View* ToggleGroupPanel::find(const std::string& extraData) {
  auto found = extraToView.find(extraData);
  return found == extraToView.end() ? nullptr : found->second;
}

void ToggleGroupPanel::switchOff(View* view) {
  if (view) view->Toggle->SetIsOn(false);
}

void ToggleGroupPanel::tapped(citywalk::Node* tab) {
  if (Core::Instance) AudioManager::Instance().PlayAudio("click");
  auto view =
      std::ranges::find_if(PanelViews, [&](auto& each) { return each.Toggle->node().Parent() == tab; });
  if (view == PanelViews.end() || view->ToggleType == CurToggleType) return;
  switchOff(find(CurToggleType));
  ChooseView(*view);
}

void ToggleGroupPanel::ChooseView(View& view) {
  view.Toggle->SetIsOn(true);
  if (view.PageView) {
    view.PageView->ResetData(true);
    view.PageView->StopMovement();
  }
  if (view.TableView && view.TableView->scrollRect) {
    view.TableView->scrollRect->StopMovement();
    view.TableView->content->SetAnchoredPosition({0, 0});
  }
  CurToggleType = view.ToggleType;
  OnClick(view);
}

void ToggleGroupPanel::ChooseType(ToggleType toggleType) {
  if (toggleType != CurToggleType) switchOff(find(CurToggleType));
  if (View* chosen = find(toggleType)) ChooseView(*chosen);
}

void ToggleGroupPanel::ChooseTypeByExtraData(const std::string& extraData) {
  switchOff(find(lastExtraData));
  View* chosen = find(extraData);
  if (!chosen) return LogWarning("找不到Key = {}", extraData);
  ChooseView(*chosen);
  lastExtraData = extraData;
}

void ToggleGroupPanel::ChooseTypeByLastExtraData() {
  if (View* last = find(lastExtraData)) ChooseView(*last);
}

ToggleGroupPanel::View& ToggleGroupPanel::GetCurView() {
  View* current = find(CurToggleType);
  if (!current) throw std::runtime_error("no tab is chosen");
  return *current;
}

void ToggleGroupPanel::Reset() {
  for (auto& view : PanelViews) {
    if (view.PageView) view.PageView->ResetData(true);
    if (view.TableView) view.TableView->ReLoad(0, true, true);
  }
}

void ToggleGroupPanel::SetTableViewActive(View& view, bool isActive) {
  if (OnlyOneView) return;
  if (view.TableView) view.TableView->node().SetActive(isActive);
  if (view.PageView) view.PageView->WaterfallTableView->node().SetActive(isActive);
}

}  // namespace citywalk
