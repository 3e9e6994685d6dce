#pragma once
#include "app/points/weather/weather_dto.hpp"
#include "framework/screens/base_component.hpp"

namespace citywalk {

enum class RainWeatherType { Light, Heavy, Other };

// The place where weather, boats and fish come to the map: knows day and night and when the whole map has
// been in view for a while. Nothing is drawn yet.
class MapWeatherEffect : public BaseComponent {
 public:
  bool IsFull() const { return isFull_; }  // the whole map is in view
  void SetIsFull(bool isFull);
  static RainWeatherType GetRainType(const Live& live);
  Node& InstantiateObj(const Node& original);
  static bool IsDay() { return true; }

  void SetFullMapEffectEnable() {}
  void SetFullMapEffectDisEnable() {}
  void SetRainWeather() {}
  void InitWeather() {}
  void SetBoatPos() {}
  void SetFishPos() {}
  void Reset() {}

  void Loaded() override;
  FIELDS(MapWeatherEffect, BaseComponent)

 private:
  bool isDay_ = true, isFull_ = true;
};

}  // namespace citywalk
