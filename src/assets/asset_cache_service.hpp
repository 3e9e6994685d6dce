#pragma once
#include <any>
#include <set>

#include "framework/kernel/service_manager.hpp"
#include "host/base/files.hpp"
#include "host/base/ordered_map.hpp"
#include "host/data/bundle.hpp"
#include "host/drawing/picture.hpp"
#include "host/media/media.hpp"
#include "host/net/http.hpp"

namespace citywalk {

// Pictures, sounds, texts and files of the resource server, each by its path there. While the network is away
// it goes on asking, as long as somebody waits; what the server refuses is none.
class AssetCacheService : public ServiceBase {
 public:
  inline static Ref<AssetCacheService> Instance;

  // Pictures. One that a screen shares (Texture2DCacheTools) isn't loaded again; `tag` marks a variant.
  Task<SharedPicture> LoadTexture2DFromServer(std::string shortUrl, int tag = -1);
  // Made smaller by the server: to this width, to this height, to fit into a box,
  Task<SharedPicture> LoadTexture2DFromServer1(std::string shortUrl, int width, int tag = -1);
  Task<SharedPicture> LoadTexture2DFromServer2(std::string shortUrl, int height, int tag = -1);
  Task<SharedPicture> LoadTexture2DFromServer3(std::string shortUrl, int width, int height, int tag = -1);
  // to cover a box, to exactly this size, cut to its middle, with fewer bytes
  Task<SharedPicture> LoadTexture2DFromServer4(std::string shortUrl, int width, int height);
  Task<SharedPicture> LoadTexture2DFromServer5(std::string shortUrl, int width, int height, int tag = -1);
  Task<SharedPicture> LoadTexture2DFromServer6(std::string shortUrl, int width, int height, int tag = -1);
  Task<SharedPicture> LoadTexture2DFromServerlim(std::string shortUrl);

  // Kept for the whole run; empty or null when there is none
  Task<std::string> LoadTextAssetFromServer(std::string shortUrl);
  Task<Bytes> LoadByteAssetFromServer(std::string shortUrl);
  Task<SharedMedia> LoadAudioAssetFromServer(std::string shortUrl);
  SharedMedia KeptAudio(const std::string& shortUrl) const;  // null when it hasn't been loaded
  Task<std::shared_ptr<const Bundle>> LoadFromServer(std::string shortUrl);

  // The same with a callback
  void LoadTexture2DFromServer(std::string shortUrl, Callback<SharedPicture> callback, int tag = -1);
  void LoadTextAssetFromServer(std::string shortUrl, Callback<std::string> callback);
  void LoadByteAssetFromServer(std::string shortUrl, Callback<Bytes> callback);
  void LoadAudioAssetFromServer(std::string shortUrl, Callback<SharedMedia> callback);
  void LoadFromServer(std::string shortUrl, Callback<std::shared_ptr<const Bundle>> callback);

  // Whole files. The area loading screen shows the progress; false when it failed and the visitor was told
  Task<bool> DownloadFromServer(std::string url, std::filesystem::path savePath);
  void DownloadFromServer(std::string url, std::filesystem::path savePath, Callback<> there);
  float GetProcess() const { return process_; }
  static std::string ReadData(const std::string& fileName);  // a text that was delivered with the app
  static void ReadData(const std::string& fileName, Callback<std::string> callback) {
    callback(ReadData(fileName));
  }

 private:
  struct TextureLoad {
    TaskSource<SharedPicture> Answer;
    std::set<std::string> Items;  // that wait for it in the kernel's cache
  };
  Task<> loadTexture(std::string shortUrl);
  template <class T>
  Task<T> load(std::string shortUrl, T (*decode)(const std::string& name, std::string body),
               std::int64_t largest = HttpRequest().Largest);
  template <class T>
  Task<> fetch(std::string shortUrl, T (*decode)(const std::string& name, std::string body),
               std::int64_t largest, TaskSource<T> answer);
  Task<HttpReply> get(std::string shortUrl, std::function<bool()> wanted, std::int64_t largest);

  std::map<std::string, TextureLoad> textures_;  // under way
  OrderedMap<std::string, std::string> seen_;    // pictures as they came, for whoever sees them again
  std::map<std::string, std::any> caches_;
  float process_ = 0;
};

}  // namespace citywalk
