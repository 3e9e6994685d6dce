#include "app/story/dialogue/role_dialog_evidence_select.hpp"

#include "app/story/dialogue/story_card.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(RoleDialogEvidenceSelect);

void RoleDialogEvidenceSelect::OnCreate() {
  OnTap(*this, *sureBtn, {this, [this] {
                            if (auto card = Current()) onSelectEvidence(card);
                          }});
  OnTap(*this, *closeBtn, {this, [this] {
                             CloseSelf();
                             onCloseSelf();
                           }});
}

void RoleDialogEvidenceSelect::Init(std::vector<SharedFigure> datas) {
  datas_ = std::move(datas);
  node().SetActive(true);
  loopList->Init(datas_, [](const SharedFigure& card, Node& row, Scope& filling) {
    row.Get<StoryCard>()->Show(filling, card->figure_picture, card->name, card->intro);
  });
}

SharedFigure RoleDialogEvidenceSelect::Current() const {
  return loopList->Current() < 0 ? nullptr : datas_[loopList->Current()];
}

}  // namespace citywalk
