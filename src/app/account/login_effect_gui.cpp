#include "app/account/login_effect_gui.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/stage/animator.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
HOST_COMPONENT(LoginEffectGui);

namespace {

void PlayMusic(const char* name, bool loop) {
  AudioManager::Instance().PlayMusic(UrlHelper::GetAppSeverUrl() + "StartUp/" + name, true, false, loop);
}

}  // namespace

void LoginEffectGui::Loaded() {
  EventTriggerListener::Get(*imageEffect).OnClick.Add(this, [this](Node*) { look_ = LoadingAnimation(); });
  EventTriggerListener::Get(*uiEffect).OnClick.Add(this, &LoginEffectGui::CircleAnimation);
}

Task<> LoginEffectGui::LoadingAnimation() {
  uiEffect->SetActive(true);
  Get<Animator>()->Play("kaichang_3");
  PlayMusic("Start3.mp3", false);
  co_await Seconds(GetAniLength("kaichang_3") + 2);
  EndAnimation();
  EndAction();
}

float LoginEffectGui::GetAniLength(const std::string& effectName) const {
  return Get<Animator>()->Length(effectName);
}

void LoginEffectGui::CircleAnimation() {
  look_.Stop();
  EndAnimation();
}

void LoginEffectGui::EndAnimation() {
  uiEffect->SetActive(false);
  Get<Animator>()->Play("kaichang_6");
  PlayMusic("Start4.mp3", true);
}

void LoginEffectGui::LoadMainAnimation() {
  AudioManager::Instance().PauseMusic();
  Get<Animator>()->Play("kaichang_7");
}

}  // namespace citywalk
