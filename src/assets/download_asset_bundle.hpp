#pragma once
#include <filesystem>

#include "host/component.hpp"
#include "host/event.hpp"
#include "net/ab_info.hpp"

namespace citywalk {

// One file of the area's index and its place on the phone.
struct downloadByte {
  std::string url, md5;
  std::filesystem::path savePath;
  std::int64_t size = 0, downloadSize = 0;
  bool whole = false;  // it is there, with the right sum
};

// Brings the bundles of one scenic area, or of one of its floors, to the phone and opens them: reads the
// server's index, keeps the files that have the right sum, fetches the others one by one, and goes on where
// an interrupted download stopped. What can't be had ends in a question to the visitor.
class DownloadAssetBundle : public Component {
 public:
  inline static Ref<DownloadAssetBundle> Instance;

  // The area to enter. A download keeps the one that it began with.
  int index = 0, floor_id = 0, map_status = 0;
  void DownLoad(std::string rootPath);
  void RetryDownload();
  void StopDownload();  // what has arrived stays and will be continued
  bool Downloading() const { return !entering_.Empty(); }

  Callback<> StartDownload_Action;     // files have to be fetched
  Callback<> UpdateDownload_Action;    // all are there
  Callback<> CompleteDownload_Action;  // and open

  float LoadMapProgeress() const;  // 0 to 1, of the files that had to be fetched

  void OnCreate() override { Instance = this; }

 private:
  // One index of the server: an area's, or that of one of its floors.
  struct Place {
    int Area;
    std::string Floor;  // "f1/", "b2/"; empty for an area without floors
    auto operator<=>(const Place&) const = default;
  };
  Place place() const;

  Task<> enter(Scope& entering);
  Task<bool> bring(Scope& entering);
  Task<bool> fetchIndex(Scope& entering);
  void listFiles(const AbInfo& info);
  Task<> check(Scope& entering);
  Task<> checkFile(Scope& entering, downloadByte& file);
  Task<> fetchMissing(Scope& entering);
  Task<> fetch(Scope& entering, std::string key);
  void progress(const std::string& key, double share);
  Task<> openBundles(Scope& entering);
  bool ReCheckFile() const;
  void OpenNetwork();
  void decline();

  std::string rootPath_;
  Place place_{};
  std::map<Place, AbInfo> abAreaInfos_;                // read once a run
  std::map<std::string, downloadByte> downloadBytes_;  // by the name under which the bundle will be open
  std::vector<std::string> assetBundleBytes_;          // those that have to be fetched
  Scope entering_{*this};
};

}  // namespace citywalk
