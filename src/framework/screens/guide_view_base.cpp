#include "framework/screens/guide_view_base.hpp"

#include "framework/screens/gui_manager.hpp"
#include "host/drawing/dimming.hpp"
#include "host/stage/part.hpp"
#include "host/stage/transform.hpp"

namespace citywalk {

void GuideViewBase::ShowGuide(const Args& data) {
  SetData(data);
  node().SetActive(true);
}

void GuideViewBase::pointAt(Node& step, Node* control) {
  step_ = step;
  control_ = control;
  step.GetBelow<Dimming>().front()->holes = {{.target = control, .margin = 8, .cornerRadius = 32}};
}

// The page may still be on its way. What isn't on the screen is told of from its middle.
void GuideViewBase::OnUpdate() {
  constexpr float kGap = 32;
  if (!step_ || !control_ || !control_->ActiveInTree()) return;
  Rect area = AreaIn(*step_, *control_);
  if (!step_->LocalRect().Contains(area.Center())) return;
  Node &note = Part(*step_, "Note"), &hint = Part(*step_, "Hint");
  float way = area.Center().y > 0 ? -1 : 1;  // to where there is more room
  float at = area.Center().y + way * (area.Size.y / 2 + kGap + note.Height() / 2);
  note.SetLocalPosition({0, at, 0});
  hint.SetLocalPosition({0, at + way * (note.Height() / 2 + kGap + hint.Height() / 2), 0});
}

void GuideViewBase::CloseGuide() {
  node().SetActive(false);
  GuiManager::Instance->Close("GuideGui");
}

}  // namespace citywalk
