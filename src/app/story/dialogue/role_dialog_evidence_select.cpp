#include "app/story/dialogue/role_dialog_evidence_select.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(RoleDialogEvidenceSelect);
HOST_COMPONENT(RoleDialogSingleEvidence);

void RoleDialogSingleEvidence::Show(const SharedFigure& card, Scope& filling) {
  constexpr int kWidth = 330;
  nameText->SetText(card->name);
  introText->SetText(card->intro);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, card->figure_picture, iconImg, cachedTextures_, kWidth);
}

void RoleDialogEvidenceSelect::OnCreate() {
  loopList->OnTurn = {this, [this] { refreshCurFigure(); }};
  OnTap(*this, *leftArrowBtn, {this, [this] { leaf(&LoopList::DoRightOrUpMove); }}, "");
  OnTap(*this, *rightArrowBtn, {this, [this] { leaf(&LoopList::DoLeftOrDownMove); }}, "");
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
  loopList->Init(datas_, &RoleDialogSingleEvidence::Show);
  for (auto& arrow : {leftArrowBtn, rightArrowBtn}) arrow->SetActive(datas_.size() > 1);
}

SharedFigure RoleDialogEvidenceSelect::Current() const {
  return loopList->Current() < 0 ? nullptr : datas_[loopList->Current()];
}

void RoleDialogEvidenceSelect::leaf(void (LoopList::*move)()) {
  if (loopList->IsMoving()) return;
  AudioManager::Instance().PlayAudio("click");
  ((*loopList).*move)();
}

}  // namespace citywalk
