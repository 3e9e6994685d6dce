#pragma once
#include <memory>

#include "app/shell/version_dto.hpp"
#include "framework/service_manager.hpp"

namespace citywalk {

// Holds the server's version record for the whole run.
class VersionService : public ServiceBase {
 public:
  inline static Ref<VersionService> Instance;
  std::shared_ptr<VersionDto> versionDto;  // none when it could not be fetched

  void Setup() override { Instance = this; }
};

}  // namespace citywalk
