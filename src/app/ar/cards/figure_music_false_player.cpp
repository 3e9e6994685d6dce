#include "app/ar/cards/figure_music_false_player.hpp"

#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(FigureMusicFalsePlayer);

void FigureMusicFalsePlayer::OnCreate() {
  OnTap(*this, node(), {this, [this] { Plays() ? OnStopAction() : OnPlayAction(); }});
}

void FigureMusicFalsePlayer::Show(bool plays) {
  PlayBtn->SetActive(!plays);
  PauseBtn->SetActive(plays);
}

}  // namespace citywalk
