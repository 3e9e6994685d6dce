#include <charconv>

#include "host/data/named_assets.hpp"
#include "host/drawing/picture.hpp"

namespace citywalk {
namespace {

NamedAssets<Picture>& All() {
  static NamedAssets<Picture> all("picture");
  return all;
}

}  // namespace

void SetPictureSource(AssetSource source) { All().SetSource(std::move(source)); }

SharedPicture PictureNamed(const std::string& name) {
  return All().Get(name, [](std::string bytes) { return Picture::Packed(std::move(bytes)); });
}

bool ReadText(std::string_view text, SharedPicture& picture) {
  picture = text.empty() ? nullptr : PictureNamed(std::string(text));
  return text.empty() || picture;
}

bool ReadText(std::string_view text, PictureBorder& border) {
  float values[4];
  int count = 0;
  for (const char *at = text.data(), *end = at + text.size(); at < end && count < 4; ++count) {
    auto [next, error] = std::from_chars(at, end, values[count]);
    if (error != std::errc()) return false;
    at = next;
    while (at < end && *at == ' ') ++at;
  }
  if (count == 1) border = {values[0], values[0], values[0], values[0]};
  if (count == 4) border = {values[0], values[1], values[2], values[3]};
  return count == 1 || count == 4;
}

}  // namespace citywalk
