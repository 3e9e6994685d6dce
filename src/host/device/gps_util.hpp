#pragma once

namespace citywalk {

struct LatLonPoint {
  double lat = 0, lng = 0;  // degrees
};

// The three systems in which Chinese maps give a place: as phones report it (WGS-84), as the national maps
// publish it (GCJ-02) and as one map vendor does (BD-09).
struct GPSUtil {
  static LatLonPoint gps84_To_Gcj02(double lat, double lon);
  static LatLonPoint gcj02_To_Gps84(double lat, double lon);
  static LatLonPoint gcj02_To_Bd09(double lat, double lon);
  static LatLonPoint bd09_To_Gcj02(double lat, double lon);
  static LatLonPoint gps84_To_bd09(double lat, double lon);
  static LatLonPoint bd09_To_gps84(double lat, double lon);  // to six decimal places
  static bool outOfChina(double lat, double lon);            // where all systems are the same
};

// The same under other names, for whoever knows them by these.
struct TransformWgsBd {
  static LatLonPoint wgs2gcj(double lat, double lon);  // outside China, too
  static LatLonPoint gcj2bd(double lat, double lon) { return GPSUtil::gcj02_To_Bd09(lat, lon); }
  static LatLonPoint bd2gcj(double lat, double lon) { return GPSUtil::bd09_To_Gcj02(lat, lon); }
  static LatLonPoint wgs2bd(double lat, double lon);
};

}  // namespace citywalk
