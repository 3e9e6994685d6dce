#include "app/rewards/newcomer/guide_video_gui.hpp"

#include "assets/resource_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"
#include "ui/media/qt_video_player.hpp"

namespace citywalk {
HOST_COMPONENT(GuideVideoGui);
HOST_COMPONENT(GuideVideoCtrl);
HOST_COMPONENT(GuideVideoSliderCtrl);

void GuideVideoGui::Init() {
  BaseGui::Init();
  OnClick("BtnSkip", {this, &GuideVideoGui::skip});
  OnClick("BtnReplay", {this, &GuideVideoGui::replay});
  OnClick("BtnEndReplay", {this, &GuideVideoGui::replay});
  OnClick("BtnEndExit", {this, [this] { GuiManager::Instance->Close(this); }});
  videoPlayer->onEnd.Add(this, &GuideVideoGui::ended);
}

Task<> GuideVideoGui::OnInitDataStart(Scope& opening) {
  if (!co_await videoPlayer->Load(ResourceService::GetInnerVideoUrl("GuideVideo.mp4")))
    throw std::runtime_error("there is no guide film");
  co_await BaseGui::OnInitDataStart(opening);
}

void GuideVideoGui::OnAppearEnd() { replay(); }

void GuideVideoGui::OnUpdate() {
  imgPause->SetActive(!videoPlayer->IsPlaying() && !seeking_);
  if (videoPlayer->IsPlaying() && videoPlayer->Length() > 0)
    slider->SetValueSilently(static_cast<float>(videoPlayer->Time() / videoPlayer->Length()));
}

void GuideVideoGui::replay() {
  imgEndCallBcak->SetActive(false);
  videoUIPanel->SetActive(true);
  videoPlayer->SetTime(0);
  videoPlayer->Play();
}

void GuideVideoGui::ended() {
  EndSeek();
  videoPlayer->Pause();
  videoPlayer->SetTime(0);
  imgEndCallBcak->SetActive(true);
  videoUIPanel->SetActive(false);
}

void GuideVideoGui::skip() {
  EndSeek();
  videoPlayer->Pause();
  TipManager::Instance->ShowNewPop1({.message = "教学视频能帮助您快速了解玩法，是否确定退出？",
                                     .title = GeneralText::PopTitle1,
                                     .okAction = {this, [this] { GuiManager::Instance->Close(this); }},
                                     .cancleAction = {this, [this] {
                                                        if (!imgEndCallBcak->ActiveSelf())
                                                          videoPlayer->Play();
                                                      }}});
}

void GuideVideoGui::Close() {
  BaseGui::Close();
  EndSeek();
  videoPlayer->Stop();
  videoPlayer->ReleasePicture();
}

// Seeking

void GuideVideoGui::BeginSeek() {
  if (std::exchange(seeking_, true)) return;
  playedBefore_ = videoPlayer->IsPlaying();
  videoPlayer->Pause();
  bgTimer->SetActive(true);
}

void GuideVideoGui::SeekTo(float share) {
  share = std::clamp(share, 0.0f, 1.0f);
  slider->SetValueSilently(share);
  double length = videoPlayer->Length(),
         frame = videoPlayer->FrameRate() > 0 ? 1 / videoPlayer->FrameRate() : 0;
  double time = std::clamp(share * length, 0.0, std::max(length - frame, 0.0));
  videoPlayer->SetTime(time);
  txtTimer->SetText(QtVideoPlayer::TimeText(time) + " / " + QtVideoPlayer::TimeText(length));
}

void GuideVideoGui::EndSeek() {
  if (!std::exchange(seeking_, false)) return;
  bgTimer->SetActive(false);
  if (playedBefore_) videoPlayer->Play();
}

void GuideVideoGui::PlayOrPause() { videoPlayer->IsPlaying() ? videoPlayer->Pause() : videoPlayer->Play(); }

void GuideVideoCtrl::OnPointerClick(const PointerEvent&) {
  if (!pointerId) guideVideoGui->PlayOrPause();
}

void GuideVideoCtrl::OnBeginDrag(const PointerEvent& event) {
  if (pointerId) return;
  pointerId = event.Id;
  startSliderValue = guideVideoGui->Share();
  guideVideoGui->BeginSeek();
}

void GuideVideoCtrl::OnDrag(const PointerEvent& event) {
  if (pointerId != event.Id || !guideVideoGui->Seeking()) return;
  startSliderValue += event.Step.x * sliderSensitivity / node().Width();
  startSliderValue = std::clamp(startSliderValue, 0.0f, 1.0f);
  guideVideoGui->SeekTo(startSliderValue);
}

void GuideVideoCtrl::OnEndDrag(const PointerEvent& event) {
  if (pointerId != event.Id) return;
  pointerId.reset();
  guideVideoGui->EndSeek();
}

void GuideVideoSliderCtrl::OnPointerDown(const PointerEvent&) {
  guideVideoGui->BeginSeek();
  guideVideoGui->SeekTo(guideVideoGui->Share());
}
void GuideVideoSliderCtrl::OnDrag(const PointerEvent&) { guideVideoGui->SeekTo(guideVideoGui->Share()); }
void GuideVideoSliderCtrl::OnPointerUp(const PointerEvent&) { guideVideoGui->EndSeek(); }

}  // namespace citywalk
