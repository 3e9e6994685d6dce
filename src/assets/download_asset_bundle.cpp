#include "assets/download_asset_bundle.hpp"

#include <ranges>

#include "assets/asset_bundle_manager.hpp"
#include "framework/bus_names.hpp"
#include "framework/core.hpp"
#include "framework/encrypt_helper.hpp"
#include "framework/event_records.hpp"
#include "framework/general_text.hpp"
#include "framework/http_busyness.hpp"
#include "framework/main_screen.hpp"
#include "framework/tip_manager.hpp"
#include "host/json.hpp"
#include "host/log.hpp"
#include "host/workers.hpp"
#include "net/send_patiently.hpp"

namespace citywalk {
HOST_COMPONENT(DownloadAssetBundle);

namespace {

// Apart from the settings, since the server chooses the names.
std::filesystem::path Folder() { return host().DataFolder / "AssetBundles"; }

const Args kMapBusy = {0, BusyType::Map};
const Patience kPatience = {.Losses = 10};  // what has arrived is kept, so every attempt gets further

}  // namespace

void DownloadAssetBundle::DownLoad(std::string rootPath) {
  rootPath_ = std::move(rootPath);
  place_ = place();
  RetryDownload();
}

void DownloadAssetBundle::RetryDownload() {
  StopDownload();
  HttpBusyness::GetInstance().BusynessCountIncrement(kMapBusy);
  enter(entering_);
}

void DownloadAssetBundle::StopDownload() { entering_.End(); }

DownloadAssetBundle::Place DownloadAssetBundle::place() const {
  if (map_status != 1) return {index, ""};
  return {index, fmt::format("{}{}/", floor_id < 0 ? 'b' : 'f', std::abs(floor_id))};
}

Task<> DownloadAssetBundle::enter(Scope& entering) {
  co_await NextFrame();  // by then the file of a stopped download is closed
  bool done = false;
  try {
    done = co_await bring(entering);
  } catch (const std::exception& error) {
    LogError("area {}/{}: {}", place_.Area, place_.Floor, error.what());
  }
  done ? CompleteDownload_Action() : OpenNetwork();
}

Task<bool> DownloadAssetBundle::bring(Scope& entering) {
  bool listed = co_await fetchIndex(entering);
  if (!listed) co_return false;
  co_await check(entering);
  if (!assetBundleBytes_.empty()) co_await fetchMissing(entering);
  if (!ReCheckFile()) {
    abAreaInfos_.erase(place_);  // perhaps it is the index that is wrong
    co_return false;
  }
  UpdateDownload_Action();
  co_await openBundles(entering);
  co_return true;
}

Task<bool> DownloadAssetBundle::fetchIndex(Scope& entering) {
  auto known = abAreaInfos_.find(place_);
  if (known == abAreaInfos_.end()) {
    HttpReply reply =
        co_await SendPatiently(entering,
                               {.Address = fmt::format("{}{}/{}AbCloudInfos.json?a={}", rootPath_,
                                                       place_.Area, place_.Floor, host().Random.Share()),
                                .Headers = {{"Cache-Control", "max-age=0, no-cache, no-store"}}},
                               kPatience);
    auto info = reply.Ok() ? FromJson<AbInfo>(reply.Body) : std::nullopt;
    if (!info || info->AbFileInfos.empty()) {
      LogError("the index of area {}/{} can't be read: {}", place_.Area, place_.Floor, reply.Error);
      co_return false;
    }
    known = abAreaInfos_.emplace(place_, std::move(*info)).first;
  }
  listFiles(known->second);
  co_return true;
}

// The bundles of a floor are registered with their folder: "36/f1/area_36_f1_fx".
void DownloadAssetBundle::listFiles(const AbInfo& info) {
  downloadBytes_.clear();
  std::string folder = place_.Floor.empty() ? "" : fmt::format("{}/{}", place_.Area, place_.Floor);
  for (auto& file : info.AbFileInfos) {
    if (file.FileName.find(fmt::format("area_{}_", place_.Area)) == std::string::npos) continue;
    Guard("a file of the area's index", [&] {
      auto path = PathInside(Folder() / folder, file.FileName);
      downloadBytes_.try_emplace(
          folder + file.FileName,
          downloadByte{.url = fmt::format("{}{}/{}{}", rootPath_, place_.Area, place_.Floor, file.Url),
                       .md5 = file.MD5,
                       .savePath = path,
                       .size = file.FileSize});
    });
  }
}

// A file whose bundle is open was checked before. A damaged one goes.
Task<> DownloadAssetBundle::check(Scope& entering) {
  assetBundleBytes_.clear();
  for (auto& [key, file] : downloadBytes_) {
    file.whole = AssetBundleManager::GetInstance().ExistAssetAsync(key);
    if (!file.whole && exists(file.savePath)) co_await checkFile(entering, file);
    if (!file.whole) assetBundleBytes_.push_back(key);
  }
}

Task<> DownloadAssetBundle::checkFile(Scope& entering, downloadByte& file) {
  std::string md5 =
      co_await host().Workers.Run([path = file.savePath] { return EncryptHelper::MD5File(path); });
  file.whole = md5 == file.md5;
  if (!file.whole) remove(file.savePath);
}

bool DownloadAssetBundle::ReCheckFile() const {
  return std::ranges::all_of(downloadBytes_, [](auto& each) { return each.second.whole; });
}

Task<> DownloadAssetBundle::fetchMissing(Scope& entering) {
  StartDownload_Action();
  HttpBusyness::GetInstance().BusynessCountDescending(kMapBusy);
  for (auto& key : assetBundleBytes_ | std::views::reverse) co_await fetch(entering, key);
}

// A second time when the sum is wrong: what an earlier download had left may have been of another version.
Task<> DownloadAssetBundle::fetch(Scope& entering, std::string key) {
  downloadByte& file = downloadBytes_.at(key);
  for (int attempt = 0; attempt < 2 && !file.whole; ++attempt) {
    HttpReply reply =
        co_await SendPatiently(entering,
                               {.Address = file.url,
                                .File = file.savePath,
                                .Resume = true,
                                .Progress = {this, [this, key](double share) { progress(key, share); }}},
                               kPatience);
    if (!reply.Ok()) {
      LogError("{} can't be downloaded: {}", file.url, reply.Error);
      co_return;
    }
    co_await checkFile(entering, file);
  }
}

void DownloadAssetBundle::progress(const std::string& key, double share) {
  auto file = downloadBytes_.find(key);
  if (file == downloadBytes_.end()) return;
  file->second.downloadSize = static_cast<std::int64_t>(share * static_cast<double>(file->second.size));
  Core::Instance->PostNotification(NotificationName::ABDownloadProgress, {LoadMapProgeress()});
}

float DownloadAssetBundle::LoadMapProgeress() const {
  double all = 0, there = 0;
  for (auto& key : assetBundleBytes_) {
    auto& file = downloadBytes_.at(key);
    all += static_cast<double>(file.size);
    there += static_cast<double>(file.downloadSize);
  }
  return all > 0 ? static_cast<float>(std::min(there / all, 1.0)) : 0;
}

Task<> DownloadAssetBundle::openBundles(Scope& entering) {
  auto& bundles = AssetBundleManager::GetInstance();
  for (auto& [key, file] : downloadBytes_) {
    if (key.find("manifest") != key.npos || bundles.ExistAssetAsync(key)) continue;
    bundles.AddOtherAssetAsync(key, Bundle::Open(file.savePath));
    co_await NextFrame();
  }
}

void DownloadAssetBundle::OpenNetwork() {
  HttpBusyness::GetInstance().BusynessCountDescending(kMapBusy);
  if (!TipManager::Instance) return;
  TipManager::Instance->ShowNewPop1({.message = "下载中断，是否继续下载",
                                     .title = GeneralText::PopTitle1,
                                     .okAction = {this,
                                                  [this] {
                                                    mainScreen().ShowRoots(true);
                                                    RetryDownload();
                                                  }},
                                     .cancleAction = {this, &DownloadAssetBundle::decline}});
}

void DownloadAssetBundle::decline() {
  Core::Instance->PostNotification(NotificationName::AreaDownloadingGuiClose);
  Core::Instance->PostNotification(NotificationName::OpenMainFooterPanel, {FooterPanelType::ScenicSpot});
}

}  // namespace citywalk
