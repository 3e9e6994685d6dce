#include "framework/device/permission_plugin.hpp"

#include "framework/developer/debugger.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

Permissions& Phone() { return host().Device.Permissions; }

int running = 0;
struct Running {
  Running() { ++running; }
  Running(const Running&) = delete;
  ~Running() { --running; }
};

}  // namespace

Task<bool> PermissionPlugin::Check(PermissionType permission, bool andRequest) {
  if (permission == PermissionType::Gallery || Phone().Granted(permission)) co_return true;
  if (!andRequest) co_return false;
  co_return co_await Request(permission);
}

Task<bool> PermissionPlugin::Request(PermissionType permission) {
  if (permission == PermissionType::Gallery) co_return true;
  if (running) {
    Debugger::LogError("PermissionPluginForAndroid request running !");
    co_return false;
  }
  Running request;
  co_return co_await Phone().Ask(permission);
}

void PermissionPlugin::Open() { Phone().OpenSettings(); }

bool PermissionPlugin::settled(PermissionType permission) {
  return !Phone().Granted(permission) && !Phone().MayAsk(permission);
}

bool PermissionPlugin::isOpenLocation() { return host().Device.Answers.LocationOn; }

}  // namespace citywalk
