#pragma once
#include <glm/glm.hpp>
#include <optional>
#include <string_view>

#include "app/map/levels/map_dto.hpp"

namespace citywalk {

// "120.42,30.88": two numbers; none when the text is something else.
std::optional<glm::dvec2> TwoNumbers(std::string_view text);

// Turns longitude and latitude into map pixels of one level.
class MapPlace {
 public:
  MapPlace() = default;
  explicit MapPlace(const MapDto& level);
  bool Known() const { return scale_.x != 0 && scale_.y != 0; }  // the level is tied to the earth
  glm::vec2 Pixel(glm::dvec2 location) const { return pixel_ + (location - location_) * scale_; }
  glm::dvec2 Location(glm::vec2 pixel) const { return location_ + (glm::dvec2(pixel) - pixel_) / scale_; }

 private:
  glm::dvec2 location_{0}, pixel_{0}, scale_{0};
};

}  // namespace citywalk
