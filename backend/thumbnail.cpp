#include "backend/thumbnail.hpp"

#include <charconv>

#include "host/base/files.hpp"
#include "host/drawing/picture_look.hpp"

namespace citywalk::backend {
namespace {

constexpr int kLargest = 4096;

int Number(std::string_view& text) {
  int number = 0;
  auto end = std::from_chars(text.data(), text.data() + text.size(), number).ptr;
  text.remove_prefix(end - text.data());
  return number;
}

glm::ivec2 Fit(const Picture& picture, ThumbnailSize size) {
  glm::vec2 own(picture.Width(), picture.Height()), wanted(size.Width, size.Height);
  if (size.Form == '!' && size.Width && size.Height) return wanted;
  glm::vec2 scale = wanted / own;
  float one = !size.Width        ? scale.y
              : !size.Height     ? scale.x
              : size.Form == 'r' ? glm::max(scale.x, scale.y)
                                 : glm::min(scale.x, scale.y);
  return glm::max(glm::round(own * std::min(one, 1.0f)), 1.0f);
}

}  // namespace

std::optional<ThumbnailSize> ThumbnailSize::Read(std::string_view query) {
  constexpr std::string_view begin = "imageMogr2/thumbnail/";
  if (!query.starts_with(begin)) return std::nullopt;
  query.remove_prefix(begin.size());
  ThumbnailSize size;
  size.Width = Number(query);
  if (!query.starts_with('x')) return std::nullopt;
  query.remove_prefix(1);
  size.Height = Number(query);
  if (!query.empty()) size.Form = query[0];
  bool sound = size.Width >= 0 && size.Height >= 0 && size.Width + size.Height > 0 &&
               std::max(size.Width, size.Height) <= kLargest;
  return sound ? std::optional(size) : std::nullopt;
}

std::string Thumbnail(std::string bytes, ThumbnailSize size) try {
  auto picture = DecodePicture(AsBytes(bytes));
  glm::ivec2 fit = Fit(*picture, size);
  if (fit == glm::ivec2(picture->Width(), picture->Height())) return bytes;
  FinishedPixels pixels =
      FinishPicture(*picture, {.Width = fit.x, .Height = fit.y, .Cover = size.Form == '!'});
  Picture scaled(fit.x, fit.y);
  for (int y = 0; y < fit.y; ++y)
    std::copy_n(&pixels.Argb[size_t(fit.y - 1 - y) * fit.x], fit.x, scaled.Row(y).data());
  return std::string(AsText(EncodePng(scaled)));
} catch (const PictureError&) {
  return bytes;
}

}  // namespace citywalk::backend
