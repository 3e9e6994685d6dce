#include "ui/media/qt_video_player.hpp"

#include "assets/resource_service.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/screen_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(QtVideoPlayer);
HOST_COMPONENT(QtVideoPlayerSilderItem);

namespace {
constexpr double kControlsShown = 3;  // seconds after a touch
}

void QtVideoPlayer::OnCreate() {
  mVideoPlayer = Get<VideoPlayer>();
  mVideoPlayer->onPrepared.Add(this, &QtVideoPlayer::prepared);
  mVideoPlayer->onEnd.Add(this, &QtVideoPlayer::ended);
  auto& finger = handle->GetOrAdd<QtVideoPlayerSilderItem>();
  finger.OnDragStartHandle = {this, &QtVideoPlayer::seekStart};
  finger.OnDragHandle = {this, &QtVideoPlayer::seek};
  finger.OnDragEndHandle = {this, &QtVideoPlayer::seekEnd};
  EventTriggerListener::Get(*pause).OnClick.Add(this, &QtVideoPlayer::Pause_OnClick);
  EventTriggerListener::Get(*playBtn).OnClick.Add(this, &QtVideoPlayer::Play_OnClick);
  EventTriggerListener::Get(*closeBtn).OnClick.Add(this, &QtVideoPlayer::Close_OnClick);
  bg->SetActive(false);
  buttons->SetScale(0);
}

void QtVideoPlayer::SetUrl(const std::string& url) {
  std::string address = ResourceService::GetInnerVideoUrl(url);
  Debugger::Log("videoPlayerUrl= {}", address);
  load(address);
}

void QtVideoPlayer::SetVideoClip(SharedMedia clip) {
  changeSource();
  mVideoPlayer->SetMedia(std::move(clip));
}

Task<> QtVideoPlayer::load(std::string url) {
  changeSource();
  if (co_await mVideoPlayer->Load(url) && videoState_ == PlayerState::Playing) mVideoPlayer->Play();
}

void QtVideoPlayer::changeSource() {
  Release();
  maxTime->SetText("");
  if (SettingService::Instance) mVideoPlayer->SetVolume(SettingService::Instance->MusicVolume());
  Pause_OnClick();
}

void QtVideoPlayer::Release() { mVideoPlayer->ReleasePicture(); }

void QtVideoPlayer::Play() {
  if (ScreenMode == ScreenMode::HorizontalFull) FullScreenBtn_OnClick(true);
  if (ScreenMode == ScreenMode::VerticalFull) VerticalFullPlay(true);
  Play_OnClick();
}

void QtVideoPlayer::show(PlayerState state) {
  videoState_ = state;
  playMask->SetActive(state != PlayerState::Playing);
  pause->SetActive(state == PlayerState::Playing);
  progressBar->interactable = state == PlayerState::Playing;  // only a running film can be sought
}

void QtVideoPlayer::Pause_OnClick(Node*) {
  mVideoPlayer->Pause();
  show(PlayerState::Pause);
  OnPlayerStateChanged(PlayerState::Pause);
}

// A film that is still on its way starts when it has arrived.
void QtVideoPlayer::Play_OnClick(Node*) {
  videoCanvas->SetActive(true);
  if (mVideoPlayer->GetMedia()) mVideoPlayer->Play();
  show(PlayerState::Playing);
  OnPlayerStateChanged(PlayerState::Playing);
}

void QtVideoPlayer::Close_OnClick(Node*) {
  mVideoPlayer->Stop();
  show(PlayerState::PlayEnd);
  OnPlayerStateChanged(PlayerState::PlayEnd);
}

void QtVideoPlayer::ended() {
  show(PlayerState::PlayEnd);
  pause->SetActive(true);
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
  glm::vec2 screen = ScreenManager::MainCanvasSize, frame = mVideoPlayer->FrameSize();
  if (frame.x <= 0 || frame.y <= 0) return;
  node().SetSize(frame * std::min(screen.x / frame.x, screen.y / frame.y));
  node().SetAnchoredPosition({0, 0});
}

std::optional<double> QtVideoPlayer::GetVideoLength() const {
  if (mVideoPlayer->FrameCount() == 0 || mVideoPlayer->FrameRate() == 0) return {};
  return static_cast<double>(mVideoPlayer->FrameCount()) / mVideoPlayer->FrameRate();
}

std::string QtVideoPlayer::TimeText(double seconds) {
  auto whole = static_cast<long>(seconds);
  return fmt::format("{:02}:{:02}", whole / 60, whole % 60);
}

void QtVideoPlayer::showTime() {
  currentTime->SetText(TimeText(mVideoPlayer->Time()));
  progressBar->SetValueSilently(
      static_cast<float>(mVideoPlayer->Time() / std::max(mVideoPlayer->Length(), 0.001)));
}

// After a finger on the bar has had its say.
void QtVideoPlayer::OnLateUpdate() {
  if (host().Input.WentDown()) interal_ = 0;
  if (videoState_ == PlayerState::Playing && mVideoPlayer->GetMedia()) {
    showTime();
    interal_ += host().Clock.Step();
    buttons->SetScale(interal_ > kControlsShown ? 0 : 1);
  }
  if (auto length = GetVideoLength(); length && maxTime->Text().empty()) maxTime->SetText(TimeText(*length));
}

void QtVideoPlayer::seekStart() {
  if (videoState_ != PlayerState::Playing) return;
  videoState_ = PlayerState::UserDefine;
  mVideoPlayer->Pause();
}

void QtVideoPlayer::seek() {
  if (videoState_ != PlayerState::UserDefine) return;
  mVideoPlayer->SetTime(progressBar->Value() * mVideoPlayer->Length());
  showTime();
}

void QtVideoPlayer::seekEnd() {
  if (videoState_ != PlayerState::UserDefine) return;
  videoState_ = PlayerState::Playing;
  mVideoPlayer->Play();
}

void QtVideoPlayerSilderItem::OnCreate() {
  auto* slider = node().GetInParents<Slider>();
  if (!_parent && slider) _parent = slider->node();
}

void QtVideoPlayerSilderItem::OnUpdate() {
  Input& input = host().Input;
  if (input.WentDown() && _parent && input.PressNode() && input.PressNode()->IsBelow(*_parent)) {
    held_ = true;
    OnDragStartHandle();
  }
  if (!held_) return;
  if (input.Held()) return OnDragHandle();
  held_ = false;
  OnDragEndHandle();
}

}  // namespace citywalk
