#pragma once
#include <string>

namespace citywalk {

enum class RuntimePlatform { Mac, Windows, IPhone, Android, Other };

// Folders of assets that differ by platform.
class PlatformPath {
 public:
  static std::string ToString(RuntimePlatform platform);
  static std::string StreamingPath(const std::string& relPath);  // among what the app was delivered with
};

// Folders of the asset bundles
class Utility {
 public:
  static constexpr const char* AssetBundlesOutputPath = "AssetBundles";
  static std::string GetPlatformName();  // of the running platform
};

}  // namespace citywalk
