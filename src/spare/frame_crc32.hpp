#pragma once
#include <cstdint>
#include <string_view>

namespace citywalk {

// The checksum of zip and zlib.
class FrameCrc32 {
 public:
  static std::uint32_t GetFrameCrc32(std::string_view msg);
};

}  // namespace citywalk
