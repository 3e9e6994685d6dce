#include "host/base/log.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

constexpr std::string_view kGranted = "granted";
constexpr std::size_t kMostRefusals = 2;

const char* NameOf(Permission permission) {
  return boost::describe::enum_to_string(permission, "unknown permission");
}

// "granted", or a mark for each refusal.
std::string StateOf(Permission permission) {
  return host().Preferences().Get(std::string("Permission/") + NameOf(permission));
}
void Keep(Permission permission, std::string_view state) {
  host().Preferences().Set(std::string("Permission/") + NameOf(permission), state);
}

}  // namespace

bool Permissions::Granted(Permission permission) const { return StateOf(permission) == kGranted; }

bool Permissions::MayAsk(Permission permission) const {
  return !Granted(permission) && StateOf(permission).size() < kMostRefusals;
}

Task<bool> Permissions::Ask(Permission permission) {
  co_await NextFrame();
  if (MayAsk(permission)) {
    bool refused = std::ranges::count(answers_.Refuses, permission) > 0;
    Keep(permission, refused ? StateOf(permission) + "-" : kGranted);
  }
  co_return Granted(permission);
}

void Permissions::OpenSettings() {
  for (Permission each : {Permission::Camera, Permission::Gallery, Permission::Location,
                          Permission::Bluetooth, Permission::Storage})
    if (!StateOf(each).empty() && std::ranges::count(answers_.Refuses, each) == 0) Keep(each, kGranted);
}

void Permissions::Answer(std::string permission, bool granted) {
  if (!permission.empty()) permission[0] = static_cast<char>(std::toupper(permission[0]));
  Permission chosen;
  if (!boost::describe::enum_from_string(permission.c_str(), chosen))
    return LogError("no permission is called {}", permission);
  std::erase(answers_.Refuses, chosen);
  if (granted) return;
  answers_.Refuses.push_back(chosen);
  if (Granted(chosen)) Keep(chosen, "");
}

}  // namespace citywalk
