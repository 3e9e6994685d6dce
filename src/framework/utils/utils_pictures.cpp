#include <cmath>

#include "framework/utils/utils.hpp"
#include "host/drawing/image.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {

void Utils::ConvertColorToGray(const Picture& tex, std::array<int, 64>& tarGray) {
  int sum = 0;
  for (int i = 0; i < 64; ++i) {
    Color color = tex.At(i % 8, 7 - i / 8);
    tarGray[i] = static_cast<int>(std::nearbyint(0.2989 * color.R + 0.587 * color.G + 0.114 * color.B));
    sum += tarGray[i];
  }
  for (int& grey : tarGray) grey = grey * 64 > sum;
}

void Utils::ScaleTexture(const Picture& source, Picture& target) {
  glm::vec2 size(target.Width(), target.Height());
  for (int y = 0; y < target.Height(); ++y)
    for (int x = 0; x < target.Width(); ++x) target.Set(x, y, source.Sample((glm::vec2(x, y) + 0.5f) / size));
  target.Apply();
}

SharedPicture Utils::ByteToTexture2d(std::span<const std::uint8_t> bytes) { return DecodePicture(bytes); }

Task<> Utils::GetTexture2d(Ref<Image> image, Bytes bytes) {
  SharedPicture picture = DecodePicture(bytes);
  co_await Seconds(0.01);
  if (!image) co_return;
  image->picture = std::move(picture);
  image->node().Touch();
  co_await Seconds(0.01);
}

}  // namespace citywalk
