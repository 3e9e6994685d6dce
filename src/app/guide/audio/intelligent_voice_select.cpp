#include "app/guide/audio/intelligent_voice_select.hpp"

#include "app/guide/audio/ctrl_progress_bar_and_caption.hpp"
#include "app/guide/station/route_stations_gui.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/town/lines/audio_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/main_screen.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {
HOST_COMPONENT(IntelligentVoiceSelect);

void IntelligentVoiceSelect::OnCreate() {
  Instance = this;
  for (auto& bar : {closeAudioBtn, closeAudioBtnNoCaption}) bar->SetActive(false);
  for (auto& button : {closeBtn, closeBtnNoC})
    EventTriggerListener::Get(*button).OnClick.Add(this, [this](Node*) {
      slide(false);
      AudioManager::Instance().MobileAudioInterface->StopMobileAudio();
      CtrlProgressBarAndCaption::Instance->SetStrAstStatic("");
    });
  Core::Instance->AddObserver(NotificationName::Voice_IsPlaying,
                              {this, &IntelligentVoiceSelect::audioPlaying});
  mainScreen().CleanVoices = [] {
    if (Instance) Instance->CleanTexture();
  };
}

void IntelligentVoiceSelect::audioPlaying(const Args& args) {
  bool playing = args.Get<bool>(0);
  if (playing) {
    auto line = args.Get<std::optional<TourismLineAudio>>(1);
    const std::string& speaker = AudioService::Instance->AudioBtnHeadImgStr;
    showHead(!speaker.empty() || !line ? speaker : line->talent.image);
  }
  slide(playing);
}

void IntelligentVoiceSelect::showHead(const std::string& image) {
  speaking_.End();
  for (auto& icon : iconImg) icon->SetActive(image.empty());
  for (auto& head : headImg) {
    head->node().SetActive(!image.empty());
    if (!image.empty())
      Texture2DCacheTools::DrawImage(speaking_, image, head, MapRootGui::Instance->AudioCachedTextures, 90);
  }
}

void IntelligentVoiceSelect::ShowAudioPanelJudge() {
  bool captions = CtrlProgressBarAndCaption::Instance->HasCaptions();
  closeAudioBtn->SetActive(shown_ && captions);
  closeAudioBtnNoCaption->SetActive(shown_ && !captions);
}

// The line's sheet has its own buttons just above the bar.
void IntelligentVoiceSelect::OnUpdate() {
  MapRootGui* map = MapRootGui::Instance;
  bool seen = shown_ && map && map->IsFree() && !RouteStationsGui::Instance->Shown();
  TipManager::Instance->LiftLasting(seen ? node().Height() : 0);
}

// From the left, into the room that the map's buttons leave it.
void IntelligentVoiceSelect::slide(bool in) {
  if (std::exchange(shown_, in) == in) return;
  Node& panel = node();
  float outside = -panel.Width();
  if (in) {
    ShowAudioPanelJudge();
    panel.SetAnchoredPosition({outside, panel.AnchoredPosition().y});
  }
  KillTweens(panel);
  AnchorXTo(panel, in ? 0 : outside, 0.2f).OnComplete({this, &IntelligentVoiceSelect::ShowAudioPanelJudge});
}

}  // namespace citywalk
