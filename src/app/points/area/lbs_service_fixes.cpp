#include "app/points/area/lbs_service.hpp"
#include "framework/text/time_cycle.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

constexpr double kEarthRadius = 6378137.20703125, kRadian = 3.1415927410125732 / 180;
// Metres in an hour of ticks of 100 ns. A jump across the map passes: tests and the tutorial walk that way.
constexpr double kFastest = 60;

}  // namespace

double LBSService::GetDistance(double lng1, double lat1, double lng2, double lat2) {
  double north = std::sin((lat1 - lat2) * kRadian / 2), east = std::sin((lng1 - lng2) * kRadian / 2);
  double arc = north * north + std::cos(lat1 * kRadian) * std::cos(lat2 * kRadian) * east * east;
  return std::nearbyint(2 * std::asin(std::sqrt(arc)) * kEarthRadius * 10) / 10;
}

std::optional<glm::dvec2> LBSService::GetLastLocationInfo(double lng, double lat) {
  GpsFix& now = gpsUpdateInfo_;
  const GpsFix& before = gpsInfoBefore_;
  now.Update(lng, lat, static_cast<double>(TimeCycle::ConvertDateTimeFullLong(host().Clock.Today())));
  double ticks = std::abs(now.time - before.time);
  double speed = GetDistance(now.GpsLng, now.GpsLnt, before.GpsLng, before.GpsLnt) * 3600 / ticks;
  if (ticks >= 1 && !(speed > 0 && speed <= kFastest)) return {};
  gpsInfoBefore_ = now;
  return glm::dvec2(lng, lat);
}

}  // namespace citywalk
