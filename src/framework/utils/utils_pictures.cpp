#include "framework/utils/utils.hpp"
#include "host/drawing/image.hpp"
#include "host/drawing/view_code.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {

void Utils::ConvertColorToGray(const Picture& tex, std::array<int, 64>& tarGray) {
  std::uint64_t code = ViewCode(tex);
  for (int i = 0; i < 64; ++i) tarGray[i] = code >> (63 - i) & 1;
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
