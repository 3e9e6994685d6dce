#pragma once
#include "app/ar/camera/camera_self.hpp"

namespace citywalk {

// Tells whether the camera sees what was asked for: the brightness of 8 x 8 places in the middle of its
// picture, compared with a reference of 16 hex digits.
class IdentifyFigureHelper {
 public:
  static std::optional<std::uint64_t> Reference(const std::string& discern_code);
  static std::uint64_t Hash(const CameraSelf& seen);
  static int Distance(std::uint64_t a, std::uint64_t b) { return std::popcount(a ^ b); }
  // Whether at most so many of the places differ
  static bool Sees(std::uint64_t reference, int limit);

  static constexpr float kFrame = 588;  // what counts, in the middle of the page
};

}  // namespace citywalk
