#include "net/version_service.hpp"

#include <ranges>

#include "framework/settings/setting_service.hpp"
#include "framework/utils/utils.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(VersionService);

Task<std::shared_ptr<VersionDto>> VersionService::GetServerVersion() {
  auto record =
      co_await RestService::Instance->Value<std::shared_ptr<VersionDto>>("/index/version", {.Cache = true});
  if (record) {  // else the known one stays
    versionDto = record;
    IOSFuncEnable = true;
  }
  co_return record;
}

std::string VersionService::GetVersion() {
  std::string patch = SettingService::Instance ? SettingService::Instance->Version() : "";
  return patch.empty() ? Utils::GetApplicationVersion() : patch;
}

bool VersionService::CompareVersion(const std::string& version) {
  auto parts = [](const std::string& text) {
    std::vector<int> numbers;
    for (auto part : text | std::views::split('.'))
      numbers.push_back(atoi(std::string(part.begin(), part.end()).c_str()));
    return numbers;
  };
  auto installed = parts(GetVersion()), wanted = parts(version);
  for (size_t i = 0; i < std::min(installed.size(), wanted.size()); ++i)
    if (installed[i] != wanted[i]) return installed[i] > wanted[i];
  return true;
}

}  // namespace citywalk
