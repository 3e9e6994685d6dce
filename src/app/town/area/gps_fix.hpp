#pragma once
#include <fmt/format.h>

#include <glm/glm.hpp>
#include <string>

namespace citywalk {

// One place on the earth as the phone reported it.
struct GpsFix {
  double GpsLng = 0, GpsLnt = 0;  // degrees east and north
  double time = 0;

  void Update(double lng, double lat, double at) { *this = {lng, lat, at}; }
  glm::vec2 GetGps() const { return {GpsLng, GpsLnt}; }
  std::string GetGpsStr1() const { return fmt::format("{:.15g},{:.15g}", GpsLng, GpsLnt); }
  std::string GetGpsStr2() const { return fmt::format("{:.15g}|{:.15g}", GpsLng, GpsLnt); }
};

}  // namespace citywalk
