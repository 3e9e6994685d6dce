/*
 * Hands out pictures by name and reads pictures and borders from text. The map holds weak pointers
 * only: while somebody keeps a picture, asking again gives the same one, and after that it is
 * fetched from the source and decoded anew. A new source empties the map but leaves pictures
 * already handed out alone.
 */
#include <charconv>

#include "host/log.hpp"
#include "host/picture.hpp"

namespace citywalk {
namespace {

struct Named {
  PictureSource Source;
  std::map<std::string, std::weak_ptr<Picture>, std::less<>> Pictures;
};
Named& All() {
  static Named all;
  return all;
}

}  // namespace

void SetPictureSource(PictureSource source) {
  All().Source = std::move(source);
  All().Pictures.clear();
}

SharedPicture PictureNamed(const std::string& name) {
  auto& known = All().Pictures[name];
  if (auto picture = known.lock()) return picture;
  // A failure ends as a log line and null. The entry stays empty, so the next call tries again.
  try {
    auto bytes = All().Source ? All().Source(name) : std::nullopt;
    if (!bytes) throw PictureError("there is none of this name");
    auto picture = DecodePicture({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
    picture->Name = name;
    known = picture;
    return picture;
  } catch (const std::exception& error) {
    LogError("picture {}: {}", name, error.what());
    return nullptr;
  }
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
  // "8" puts 8 on all sides; "1 2" counts 2, fails and leaves the border untouched.
  if (count == 1) border = {values[0], values[0], values[0], values[0]};
  if (count == 4) border = {values[0], values[1], values[2], values[3]};
  return count == 1 || count == 4;
}

}  // namespace citywalk
