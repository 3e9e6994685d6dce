#pragma once
#include <fmt/format.h>

#include <boost/describe.hpp>
#include <string>

namespace citywalk {

// What the server says about this version of the app and how it shall behave.
struct VersionDto {
  int id = 0;
  int scenic_id = 0;

  // Updates and stops of the service
  std::string version;  // the latest
  bool is_update = false;
  int stop_taking = 0;           // 1: the service is stopped
  std::string not_stop_version;  // goes on working all the same
  std::string stop_taking_notice;
  std::string version_ios;
  int stop_taking_ios = 0;
  std::string not_stop_version_ios, stop_taking_notice_ios;

  bool is_secret = false;  // the privacy dialog comes before the first login
  bool is_secret_ios = false;
  std::string developer;  // user names, with commas between
  std::string video_url, home_url;

  // Recognition of pictures
  int scan_diff = 0, takphoto_diff = 0;
  float min_time = 0, max_time = 0;

  // How a lost connection is noticed: 1 with connect type 0 asks for a new login, connect type 1 reconnects
  int socket_tip = 0;
  float socket_tip_time = 0;
  int socket_connect_type = 0;
  int socket_check_try_times = 0;
  float socket_check_time = 0;
  int socket_auto_try_times = 0;
  float socket_auto_time = 0, socket_auto_heart_time = 0;
  int socket_heart_analyze = 0;
  std::string socket_auto_info;

  bool privacy() const { return is_secret; }
  static bool IOSOnlineHidden() { return false; }
  // The new version is among the old ones, which have commas between.
  static bool OnlineHidden(std::string_view newVersion, std::string_view oldVersion) {
    if (oldVersion == "0") return false;
    return fmt::format(",{},", oldVersion).find(fmt::format(",{},", newVersion)) != std::string::npos;
  }
};
BOOST_DESCRIBE_STRUCT(VersionDto, (),
                      (id, scenic_id, version, is_update, stop_taking, not_stop_version, stop_taking_notice,
                       version_ios, stop_taking_ios, not_stop_version_ios, stop_taking_notice_ios, is_secret,
                       is_secret_ios, developer, video_url, home_url, scan_diff, takphoto_diff, min_time,
                       max_time, socket_tip, socket_tip_time, socket_connect_type, socket_check_try_times,
                       socket_check_time, socket_auto_try_times, socket_auto_time, socket_auto_heart_time,
                       socket_heart_analyze, socket_auto_info))

}  // namespace citywalk
