#pragma once
#include <memory>

#include "framework/kernel/service_manager.hpp"
#include "net/version_dto.hpp"

namespace citywalk {

// Holds the server's version record for the whole run, and knows whether this installation is new enough.
class VersionService : public ServiceBase {
 public:
  inline static Ref<VersionService> Instance;
  inline static bool IOSFuncEnable = true;  // packages and the shop are offered
  std::shared_ptr<VersionDto> versionDto;   // none when it could not be fetched

  Task<std::shared_ptr<VersionDto>> GetServerVersion();
  static std::string GetVersion();  // of the installed patch, else of the app
  // The installed version is at least this one. Parts beyond the shorter of the two don't count.
  static bool CompareVersion(const std::string& version);
};

}  // namespace citywalk
