#pragma once
#include "framework/kernel/base_manager.hpp"
#include "host/device/gps_util.hpp"

namespace citywalk {

class InputManager : public BaseManager<InputManager> {
 public:
  struct GpsCorrect {
    static LatLonPoint WGS84_to_GCJ02(double lat, double lon) { return GPSUtil::gps84_To_Gcj02(lat, lon); }
    static LatLonPoint GCJ02_to_WGS84(double lat, double lon) { return GPSUtil::gcj02_To_Gps84(lat, lon); }
    static LatLonPoint ToGPSPoint(double lat, double lon) { return GCJ02_to_WGS84(lat, lon); }
  };
};

}  // namespace citywalk
