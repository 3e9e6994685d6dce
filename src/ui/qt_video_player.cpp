#include "ui/qt_video_player.hpp"

#include "assets/resource_service.hpp"
#include "framework/screen_manager.hpp"
#include "framework/setting_service.hpp"
#include "host/input.hpp"
#include "host/node_ref.hpp"
#include "ui/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(QtVideoPlayer);

namespace {
constexpr double kControlsShown = 3;  // seconds after a touch
}

void QtVideoPlayer::OnCreate() {
  film = Get<VideoPlayer>();
  film->onPrepared.Add(this, &QtVideoPlayer::prepared);
  film->onEnd.Add(this, &QtVideoPlayer::ended);
  auto& refs = *Get<NodeRef>();
  bg = refs["Bg"];
  buttons = refs["Buttons"];
  pauseBtn = refs["Pause"];
  playMask = refs["PlayMask"];
  pointVideoCanvas = refs["VideoCanvas"];
  currentTime = refs["CurrentTime"]->Get<Label>();
  maxTime = refs["MaxTime"]->Get<Label>();
  progressBar = refs["ProgressBar"]->Get<Slider>();
  progressBar->onValueChanged.Add(this, &QtVideoPlayer::seek);
  EventTriggerListener::Get(*pauseBtn).OnClick.Add(this, &QtVideoPlayer::Pause_OnClick);
  EventTriggerListener::Get(*refs["PlayBtn"]).OnClick.Add(this, &QtVideoPlayer::Play_OnClick);
  EventTriggerListener::Get(*refs["CloseBtn"]).OnClick.Add(this, &QtVideoPlayer::Close_OnClick);
  bg->SetActive(false);
  buttons->SetScale(0);
}

void QtVideoPlayer::SetUrl(const std::string& url) { load(ResourceService::GetInnerVideoUrl(url)); }

void QtVideoPlayer::SetVideoClip(SharedMedia clip) {
  changeSource();
  film->SetMedia(std::move(clip));
}

Task<> QtVideoPlayer::load(std::string url) {
  changeSource();
  if (co_await film->Load(url) && videoState == PlayerState::Playing) film->Play();
}

void QtVideoPlayer::changeSource() {
  Release();
  maxTime->SetText("");
  if (SettingService::Instance) film->SetVolume(SettingService::Instance->MusicVolume());
  Pause_OnClick();
}

void QtVideoPlayer::Release() { film->ReleasePicture(); }

void QtVideoPlayer::Play() {
  if (ScreenMode == ScreenMode::HorizontalFull) FullScreenBtn_OnClick(true);
  if (ScreenMode == ScreenMode::VerticalFull) VerticalFullPlay(true);
  Play_OnClick();
}

void QtVideoPlayer::show(PlayerState state) {
  videoState = state;
  playMask->SetActive(state != PlayerState::Playing);
  pauseBtn->SetActive(state == PlayerState::Playing);
}

void QtVideoPlayer::Pause_OnClick(citywalk::Node*) {
  film->Pause();
  show(PlayerState::Pause);
  OnPlayerStateChanged(PlayerState::Pause);
}

// A film that is still on its way starts when it has arrived.
void QtVideoPlayer::Play_OnClick(citywalk::Node*) {
  pointVideoCanvas->SetActive(true);
  if (film->GetMedia()) film->Play();
  show(PlayerState::Playing);
  OnPlayerStateChanged(PlayerState::Playing);
}

void QtVideoPlayer::Close_OnClick(citywalk::Node*) {
  film->Stop();
  show(PlayerState::PlayEnd);
  OnPlayerStateChanged(PlayerState::PlayEnd);
}

void QtVideoPlayer::ended() {
  show(PlayerState::PlayEnd);
  buttons->SetScale(1);
  currentTime->SetText(TimeText(0));
  progressBar->SetValueSilently(0);
}

void QtVideoPlayer::fill(bool isActive, float turn) {
  node().SetRotation(isActive ? turn : 0);
  bg->SetActive(isActive);
  if (isActive) return;
  node().SetScale(Size);
  if (StartVideoPos) node().SetPosition(StartVideoPos->Position());
  CancleFullScreen();
}

// As large as the screen holds it.
void QtVideoPlayer::prepared() {
  glm::vec2 screen = ScreenManager::MainCanvasSize, frame = film->FrameSize();
  if (frame.x <= 0 || frame.y <= 0) return;
  node().SetSize(frame * std::min(screen.x / frame.x, screen.y / frame.y));
  node().SetAnchoredPosition({0, 0});
}

std::optional<double> QtVideoPlayer::GetVideoLength() const {
  if (film->FrameCount() == 0 || film->FrameRate() == 0) return {};
  return static_cast<double>(film->FrameCount()) / film->FrameRate();
}

std::string QtVideoPlayer::TimeText(double seconds) {
  auto whole = static_cast<long>(seconds);
  return fmt::format("{:02}:{:02}", whole / 60, whole % 60);
}

void QtVideoPlayer::OnUpdate() {
  followFinger();
  if (videoState == PlayerState::Playing && film->GetMedia()) {
    currentTime->SetText(TimeText(film->Time()));
    progressBar->SetValueSilently(static_cast<float>(film->Time() / std::max(film->Length(), 0.001)));
    interal += host().Clock.Step();
    buttons->SetScale(interal > kControlsShown ? 0 : 1);
  }
  if (auto length = GetVideoLength(); length && maxTime->Text().empty()) maxTime->SetText(TimeText(*length));
}

void QtVideoPlayer::followFinger() {
  if (host().Input.WentDown()) interal = 0;
  if (videoState != PlayerState::UserDefine || host().Input.Held()) return;
  videoState = PlayerState::Playing;
  film->Play();
}

// By a finger on the bar, and only out of a running film.
void QtVideoPlayer::seek(float share) {
  if (videoState == PlayerState::Playing) {
    videoState = PlayerState::UserDefine;
    film->Pause();
  }
  if (videoState != PlayerState::UserDefine)
    return progressBar->SetValueSilently(static_cast<float>(film->Time() / std::max(film->Length(), 0.001)));
  film->SetTime(share * film->Length());
  currentTime->SetText(TimeText(film->Time()));
}

}  // namespace citywalk
