#pragma once
#include "app/ar/camera/camera_self.hpp"

namespace citywalk {

// Tells whether the camera sees what was asked for, by the code of the middle of its picture, whose reference
// has 16 hex digits.
class IdentifyFigureHelper {
 public:
  static std::optional<std::uint64_t> Reference(const std::string& discern_code);
  // By how many bits they differ, if the phone were held as well as possible
  static int Distance(const CameraSelf& seen, std::uint64_t reference);
  static bool Sees(std::uint64_t reference, int limit);

  static constexpr float kFrame = 588;  // what counts, in the middle of the page
};

}  // namespace citywalk
