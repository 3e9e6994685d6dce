#pragma once
#include "host/device/device.hpp"

namespace citywalk {

using PermissionType = Permission;

// Asks the phone's owner for what a screen needs.
//
//   if (!co_await PermissionPlugin::Check(PermissionType::Camera, true)) PermissionPlugin::Open();
class PermissionPlugin {
 public:
  static Task<bool> Check(PermissionType permission, bool andRequest);
  static Task<bool> Request(PermissionType permission);  // one at a time
  static void Open();                                    // the app's page in the system's settings

  // The phone asks no more: only its settings can grant it
  static bool isAccessFineLocation() { return settled(PermissionType::Location); }
  static bool isShouldShowRequestPermissionCamera() { return settled(PermissionType::Camera); }
  static bool isOpenLocation();  // the phone's own switch

 private:
  static bool settled(PermissionType permission);
};

}  // namespace citywalk
