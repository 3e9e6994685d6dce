/*
 * Holds pictures as 32-bit pixels that several of them may share: a cut is only another window on
 * the same storage. Rows are stored from the top, while callers count y from the bottom; Row
 * translates between the two. A picture made from packed bytes is decoded when its pixels are
 * first needed, even through a const call. Changes made with Set or Row raise the version only
 * when Apply is called.
 */
#include "host/drawing/picture.hpp"

#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/drawing/picture_cache.hpp"

namespace citywalk {
namespace {

std::uint32_t Pack(Color c) { return std::uint32_t{c.A} << 24 | c.R << 16 | c.G << 8 | c.B; }
Color Unpack(std::uint32_t p) {
  auto part = [&](int shift) { return static_cast<std::uint8_t>(p >> shift); };
  return {part(16), part(8), part(0), part(24)};
}

}  // namespace

struct Picture::Pixels {
  int Width;
  std::vector<std::uint32_t> Argb;
  int Version = 0;
  std::shared_ptr<const std::string> Packed;  // as long as nobody has read the pixels
};

Picture::Picture(int width, int height, Color fill)
    : width_(std::max(width, 1)), height_(std::max(height, 1)) {
  pixels_ = std::make_shared<Pixels>(width_, std::vector(std::size_t(width_) * height_, Pack(fill)));
}

SharedPicture Picture::Of(int width, int height, std::vector<std::uint32_t> pixels) {
  // Too few pixels are filled up with clear ones, surplus ones dropped.
  pixels.resize(std::size_t(width) * height);
  return SharedPicture(new Picture(std::make_shared<Pixels>(width, std::move(pixels)), 0, 0, width, height));
}

Picture::Picture(std::shared_ptr<Pixels> pixels, int left, int top, int width, int height)
    : pixels_(std::move(pixels)), left_(left), top_(top), width_(width), height_(height) {}

Picture::~Picture() = default;

SharedPicture Picture::Packed(std::string bytes) {
  glm::ivec2 size = PictureSize(AsBytes(bytes));
  auto pixels = std::make_shared<Pixels>(size.x);
  pixels->Packed = std::make_shared<std::string>(std::move(bytes));
  return SharedPicture(new Picture(std::move(pixels), 0, 0, size.x, size.y));
}

bool Picture::IsPacked() const { return pixels_->Packed != nullptr; }

std::function<SharedPicture()> Picture::Unpacking() const {
  // Holds the bytes, not the picture, so it may run after the picture is gone. Ask for it only
  // while IsPacked, as there are no bytes otherwise.
  return [packed = pixels_->Packed] { return DecodePicture(AsBytes(*packed)); };
}

// A damaged one is clear.
void Picture::unpack() const {
  if (!IsPacked()) return;
  Guard(Name.c_str(), [&] { pixels_->Argb = std::move(Unpacking()()->pixels_->Argb); });
  // After a failure the list is empty and gets filled with zeros. The picture's size is that of
  // the whole storage here, because Cut unpacks before it shares.
  pixels_->Argb.resize(std::size_t(width_) * height_);
  pixels_->Packed = nullptr;
}

std::span<std::uint32_t> Picture::Row(int y) {
  unpack();
  // In a picture 10 high with top_ 0, y = 0 is row 9. Nothing checks y; At and Set do so before
  // they call.
  std::size_t row = top_ + height_ - 1 - y;
  return {pixels_->Argb.data() + row * pixels_->Width + left_, static_cast<std::size_t>(width_)};
}
std::span<const std::uint32_t> Picture::Row(int y) const { return const_cast<Picture*>(this)->Row(y); }

Color Picture::At(int x, int y) const {
  return Unpack(Row(std::clamp(y, 0, height_ - 1))[std::clamp(x, 0, width_ - 1)]);
}

void Picture::Set(int x, int y, Color color) {
  if (x >= 0 && y >= 0 && x < width_ && y < height_) Row(y)[x] = Pack(color);
}

Color Picture::Sample(glm::vec2 share) const {
  // Colors sit at pixel centres: half of a width of 4 is 1.5, an even mix of pixels 1 and 2. At
  // clamps neighbours beyond the edge.
  glm::vec2 at = share * glm::vec2(width_, height_) - 0.5f, low = glm::floor(at), part = at - low;
  auto corner = [&](int x, int y) {
    Color c = At(static_cast<int>(low.x) + x, static_cast<int>(low.y) + y);
    return glm::vec4(c.R, c.G, c.B, c.A);
  };
  glm::vec4 c = glm::mix(glm::mix(corner(0, 0), corner(1, 0), part.x),
                         glm::mix(corner(0, 1), corner(1, 1), part.x), part.y) +
                0.5f;
  auto byte = [](float value) { return static_cast<std::uint8_t>(value); };
  return {byte(c.r), byte(c.g), byte(c.b), byte(c.a)};
}

// The count lies in the shared storage, so all cuts of it see the change.
void Picture::Apply() { ++pixels_->Version; }
int Picture::Version() const { return pixels_->Version; }

SharedPicture Picture::Cut(int left, int bottom, int width, int height) const {
  unpack();
  left = std::clamp(left, 0, width_ - 1);
  bottom = std::clamp(bottom, 0, height_ - 1);
  width = std::clamp(width, 1, width_ - left);
  height = std::clamp(height, 1, height_ - bottom);
  // Of 10 rows, bottom 2 and height 3 start at row 5; the cut's lowest is row 7, just as y = 2
  // here.
  return SharedPicture(new Picture(pixels_, left_ + left, top_ + height_ - bottom - height, width, height));
}

}  // namespace citywalk
