#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace citywalk::backend {

// The size that an address asks for: "imageMogr2/thumbnail/750x", "…/x400", "…/750x400" for a box that the
// picture fits into, "…/750x400r" for one that it covers, "…/750x400!" for exactly this size.
struct ThumbnailSize {
  int Width = 0, Height = 0;  // 0: as the other one gives it
  char Form = ' ';
  static std::optional<ThumbnailSize> Read(std::string_view query);
};

// As a PNG. What is no picture or small enough already comes back as it is.
std::string Thumbnail(std::string picture, ThumbnailSize size);

}  // namespace citywalk::backend
