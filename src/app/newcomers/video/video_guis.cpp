#include "app/newcomers/video/video_guis.hpp"

#include "app/map/download/area_loading_gui.hpp"
#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/input/input.hpp"
#include "net/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(VideoGui);
HOST_COMPONENT(FirstGuideGui);
HOST_COMPONENT(VideoPlayerGui);

namespace {
std::filesystem::path DemoFilm() { return host().DataFolder / "Video/demoVideo.mp4"; }
}  // namespace

void VideoGui::Init() {
  BaseGui::Init();
  auto end = [this] { GuiManager::Instance->Close(this); };
  qtVideoPlayer->mVideoPlayer->onEnd.Add(this, end);
  qtVideoPlayer->OnPlayerStateChanged.Add(this, [end](PlayerState state) {
    if (state == PlayerState::PlayEnd) end();
  });
}

Task<> VideoGui::OnInitDataStart(Scope& opening) {
  if (exists(DemoFilm()))
    OpenVideo();
  else
    fetch(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

Task<> VideoGui::fetch(Scope& opening) {
  auto version = co_await VersionService::Instance->GetServerVersion();
  bool there = version && !version->video_url.empty();
  if (there) {
    GuiManager::Instance->Open<AreaLoadingGui>({LoadingType::demoVideo});
    there = co_await AssetCacheService::Instance->DownloadFromServer(version->video_url, DemoFilm());
  } else {
    TipManager::Instance->Toast("视频暂时无法播放");
  }
  there ? OpenVideo() : GuiManager::Instance->Close(this);
}

void VideoGui::OpenVideo() {
  qtVideoPlayer->SetVideoUrl(DemoFilm().string());
  qtVideoPlayer->Play();
}

void VideoGui::OnDisappearStart() {
  qtVideoPlayer->mVideoPlayer->Stop();
  qtVideoPlayer->Release();
  AudioManager::Instance().PlayBackGroundMusic();
}

void FirstGuideGui::Init() {
  BaseGui::Init();
  IsBase = true;
  videoPlayer->onEnd.Add(this, &FirstGuideGui::CloseVideo);
}

Task<> FirstGuideGui::OnInitDataStart(Scope& opening) {
  if (co_await videoPlayer->Load(ResourceService::GetInnerVideoUrl("cgvideo.mp4"))) {
    glm::vec2 film = videoPlayer->FrameSize(), room = node().Size();
    videoPlayer->node().SetSize(film * std::max(room.x / film.x, room.y / film.y));
    videoPlayer->Play();
  }
  co_await BaseGui::OnInitDataStart(opening);
}

void FirstGuideGui::OnAppearEnd() { shown_ = host().Clock.Now(); }

void FirstGuideGui::OnUpdate() {
  const Input& input = host().Input;
  if (IsOpened && input.WentDown() && input.PressMeant(shown_)) CloseVideo();
}

void FirstGuideGui::CloseVideo() {
  if (!IsOpened) return;
  SendCommand(CtrlName::AssetDownLoadCtrl, CmdName::DownloadScene);
  videoPlayer->Stop();
  GuiManager::Instance->Close(this);
}

void VideoPlayerGui::OnCreate() {
  Get<VideoPlayer>()->onPrepared.Add(this, [this] { pointVideoCanvas->SetActive(true); });
}

}  // namespace citywalk
