#include "app/ar/cards/figure_exclusive_gui.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/device/mobile_audio_interface.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(FigureExclusiveGui);

using Status = MobileAudioInterface::Status;

void FigureExclusiveGui::Init() {
  BaseGui::Init();
  OnClick("CloseBtn", {this, [this] {
                         GuiManager::Instance->Close(this);
                         GuiManager::Instance->Close("FigureDetailGui");  // the card beneath
                       }});
  player->OnPlayAction = {this, &FigureExclusiveGui::play};
  player->OnStopAction = {this, &FigureExclusiveGui::stop};
}

Task<> FigureExclusiveGui::OnInitDataStart(Scope& opening) {
  auto card = args.Need<SharedFigure>(0);
  nameText->SetText(card->name);
  introOriginText->SetText(card->intro_origin);
  introText->SetText(card->play_role_msg);
  figureSamllIcon->node().Parent()->SetActive(!card->proper_img.empty());
  cachedTextures_.Show(opening, card->proper_img, figureSamllIcon, 200);
  audio_ = card->audio;
  player->node().SetActive(!audio_.empty());
  player->Show(false);
  co_await BaseGui::OnInitDataStart(opening);
}

void FigureExclusiveGui::play() {
  AudioManager::Instance().PauseBackMusic();
  MobileAudioInterface::Instance->PlayMobileAudio(true, audio_, {this, &FigureExclusiveGui::stop});
  player->Show(true);
}

// Or it has ended. What somebody else plays goes on.
void FigureExclusiveGui::stop() {
  if (!player->Plays()) return;
  player->Show(false);
  auto& voice = *MobileAudioInterface::Instance;
  if (voice.GetPlayStatus(audio_) != Status::Null) voice.StopMobileAudio();
  if (voice.GetPlayStatus() == Status::Null) AudioManager::Instance().PlayBackGroundMusic();
}

}  // namespace citywalk
