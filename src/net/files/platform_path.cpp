#include "net/files/platform_path.hpp"

#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {

std::string PlatformPath::ToString(RuntimePlatform platform) {
  switch (platform) {
    case RuntimePlatform::Mac:
      return "Mac";
    case RuntimePlatform::Windows:
      return "Windows";
    case RuntimePlatform::IPhone:
      return "iOS";
    case RuntimePlatform::Android:
      return "Android";
    default:
      return "Unknow";
  }
}

std::string PlatformPath::StreamingPath(const std::string& relPath) {
  return fmt::format("{}/{}/{}", host().AssetsFolder.string(), Utility::GetPlatformName(), relPath);
}

std::string Utility::GetPlatformName() { return host().Device.Platform(); }

}  // namespace citywalk
