#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "host/base/color.hpp"
#include "host/base/rect.hpp"
#include "host/data/named_assets.hpp"

namespace citywalk {

class Picture;
struct FinishedPicture;
using SharedPicture = std::shared_ptr<Picture>;

// Widths that stay unstretched when a picture is drawn in nine pieces, in its own pixels.
struct PictureBorder {
  float Left = 0, Bottom = 0, Right = 0, Top = 0;
  bool operator==(const PictureBorder&) const = default;
};

// Pixels in memory, shared by all who show them. Rows count from the bottom. A piece of a sheet is a picture
// too; it keeps the sheet's pixels alive.
class Picture {
 public:
  Picture(int width, int height, Color fill = {0, 0, 0, 0});
  static SharedPicture Of(int width, int height, std::vector<std::uint32_t> pixels);  // the first row on top
  // PNG or JPEG, which stays packed until somebody reads its pixels. Throws PictureError.
  static SharedPicture Packed(std::string bytes);
  ~Picture();
  Picture(const Picture&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }

  // Pixels
  Color At(int x, int y) const;
  void Set(int x, int y, Color color);
  // Between the pixels; (0, 0) is the lower left corner, (1, 1) the upper right
  Color Sample(glm::vec2 share) const;
  std::span<std::uint32_t> Row(int y);  // 0xAARRGGBB, colours not multiplied by alpha
  std::span<const std::uint32_t> Row(int y) const;
  void Apply();         // shows what was written
  int Version() const;  // goes up with each Apply

  // A packed picture is drawn without keeping its pixels. This decodes it for once, on any thread; throws
  // PictureError when it is damaged.
  bool IsPacked() const;
  std::function<SharedPicture()> Unpacking() const;

  // Pieces
  SharedPicture Cut(int left, int bottom, int width, int height) const;
  std::string Name;
  glm::vec2 Pivot{0.5f};  // share of the size
  PictureBorder Border;

 private:
  friend class PictureCache;
  struct Pixels;
  Picture(std::shared_ptr<Pixels> pixels, int left, int top, int width, int height);
  void unpack() const;

  std::shared_ptr<Pixels> pixels_;
  int left_ = 0, top_ = 0, width_, height_;
  mutable std::vector<std::unique_ptr<FinishedPicture>> finished_;  // what the painter made of it
};

void SetPictureSource(AssetSource source);
SharedPicture PictureNamed(const std::string& name);  // null, with a line in the log, when there is none

// In layouts: a name; "24" or "left bottom right top".
bool ReadText(std::string_view text, SharedPicture& picture);
bool ReadText(std::string_view text, PictureBorder& border);

// Pure work on bytes, for any thread.
struct PictureError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
SharedPicture DecodePicture(std::span<const std::uint8_t> bytes);  // PNG or JPEG; throws PictureError
glm::ivec2 PictureSize(std::span<const std::uint8_t> bytes);       // as it tells itself; throws as well
std::vector<std::uint8_t> EncodePng(const Picture& picture);

}  // namespace citywalk
