#include "app/common/test_manager.hpp"

#include <ranges>

#include "framework/developer/debugger.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/kernel/account.hpp"
#include "net/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(TestManager);

namespace {

bool IsListed(std::string_view names, std::string_view name) {
  auto same = [&](auto each) { return std::string_view(each.begin(), each.end()) == name; };
  return !name.empty() && std::ranges::any_of(names | std::views::split(','), same);
}

}  // namespace

Task<> TestManager::UpdateLocationBtn() {
  locationBtn = false;
  stateServer = 0;
  auto record = VersionService::Instance->versionDto;
  if (!record) record = co_await VersionService::Instance->GetServerVersion();
  locationBtn = record && IsListed(record->developer, account().UserName());
  stateServer = locationBtn ? 1 : 2;
  if (!locationBtn) Debugger::Log("the user is no developer");
}

void TestManager::UpdateMusic() { AudioManager::Instance().PlayBackGroundMusic(); }

}  // namespace citywalk
