#include "app/example/example_note_gui.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_header.hpp"
#include "host/host.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
HOST_COMPONENT(ExampleNoteGui);

void ExampleNoteGui::Init() {
  BaseGui::Init();
  Header->SetBgAndTitleHidden();
  Header->SetBackType(GuiHeader::BackType::Round);
  OnClick("Play", {this, &ExampleNoteGui::play});
  OnClick("Call", {this, &ExampleNoteGui::call});
  OnClick("Start", {this, &ExampleNoteGui::start});
  guide->onProgress.Add(this, &ExampleNoteGui::onProgress);
  progress->onValueChanged.Add(this, [this](float share) { guide->SetTime(share * guide->Length()); });
}

void ExampleNoteGui::SetArgs() {
  note_ = args.Need<SharedNote>(0);
  title->SetText(note_->note_name);
  facts->SetText(
      fmt::format("{} · {} · 人均 {}", note_->start_time, note_->partner, note_->per_capita_consume));
}

Task<> ExampleNoteGui::OnInitDataStart(Scope& opening) {
  Texture2DCacheTools::DrawImage(opening, note_->note_picture, picture, cachedTextures_);
  co_await guide->Load(UrlHelper::GetResourceSeverUrl() + "audio/bridge.mp3");
  if (co_await film->Load((host().AssetsFolder / "InnerVideos/welcome.mp4").string())) film->Play();
  co_await BaseGui::OnInitDataStart(opening);
}

void ExampleNoteGui::OnDisappearStart() {
  guide->Stop();
  film->Stop();
  Texture2DCacheTools::CleanTexture(cachedTextures_);
}

void ExampleNoteGui::play() {
  guide->IsPlaying() ? guide->Pause() : guide->Play();
  playIcon->picture = PictureNamed(guide->IsPlaying() ? "pause" : "play");
}

void ExampleNoteGui::onProgress(float share) { progress->SetValueSilently(share); }

void ExampleNoteGui::call() { TipManager::Instance->ShowPhone(); }

void ExampleNoteGui::start() { TipManager::Instance->Toast("已加入行程，一路顺风"); }

}  // namespace citywalk
