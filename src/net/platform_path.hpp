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

}  // namespace citywalk
