#pragma once
#include <string>

namespace citywalk {

enum class RuntimePlatform { Mac, Windows, IPhone, Android, Other };

// Folders of assets that differ by platform.
class PlatformPath {
 public:
  inline static RuntimePlatform Running = RuntimePlatform::Android;  // what the app reports itself as

  static std::string ToString(RuntimePlatform platform = Running);
  static std::string StreamingPath(const std::string& relPath);  // among what the app was delivered with
};

}  // namespace citywalk
