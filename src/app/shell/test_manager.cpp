/*
 * Looks the account's name up in the server's list of developers and publishes the result in two
 * fields.
 */
#include "app/shell/test_manager.hpp"

#include "app/shell/version_service.hpp"
#include "framework/account.hpp"
#include "framework/audio_manager.hpp"

namespace citywalk {
HOST_COMPONENT(TestManager);

void TestManager::UpdateLocationBtn() {
  locationBtn = false;
  userName = account().UserName();
  check();
}

Task<> TestManager::check() {
  stateServer = DeveloperCheck::Running;
  auto rules = co_await VersionService::Instance->GetServerVersion();
  // The added commas let only whole names match: ",u12,u34," contains ",u12," but not ",u1,". A
  // missing answer or an empty name counts as not listed.
  locationBtn = rules && !userName.empty() &&
                ("," + rules->developer + ",").find("," + userName + ",") != std::string::npos;
  stateServer = locationBtn ? DeveloperCheck::Listed : DeveloperCheck::NotListed;
}

void TestManager::UpdateMusic() { AudioManager::Instance().PlayBackGroundMusic(); }

}  // namespace citywalk
