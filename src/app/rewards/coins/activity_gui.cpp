#include "app/rewards/coins/activity_gui.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(GradeTaskTypeGui);
HOST_COMPONENT(ActivityGui);

void GradeTaskTypeGui::Init() {
  BaseGui::Init();
  for (auto [way, tab] : {std::pair("Type1", 2), {"Type2", 1}, {"Type3", 3}})
    OnClick(way, [tab] { GuiManager::Instance->Open<ActivityGui>({tab}); });
  OnClick("Type4", [] { TipManager::Instance->Toast("暂未开放"); });
}

void ActivityGui::Init() {
  BaseGui::Init();
  btns->OnClick = {this, &ActivityGui::showTab};
  btns->Init();
}

// Each tab asks for its data whenever it comes into view.
Task<> ActivityGui::OnInitDataStart(Scope& opening) {
  showTab(-1);
  btns->Choose(std::clamp(args.Get<int>(0, btns->Current() + 1) - 1, 0, activities->ChildCount() - 1));
  co_await BaseGui::OnInitDataStart(opening);
}

void ActivityGui::showTab(int tab) {
  for (int i = 0; i < activities->ChildCount(); ++i) activities->Child(i)->SetActive(i == tab);
}

}  // namespace citywalk
