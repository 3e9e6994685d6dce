#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace citywalk {

// A glyph as drawn: how much of each pixel it covers, row by row from the top.
struct GlyphBitmap {
  int Left = 0, Top = 0;  // from the pen on the base line to the upper left pixel; Top counts upwards
  int Width = 0, Height = 0;
  std::vector<std::uint8_t> Coverage;
  std::vector<std::uint32_t> Colors;  // of an emoji, 0xAARRGGBB; others take the text's
};

// One font file serves all sizes and styles; what it lacks may come as small pictures from another. Measures
// are shares of the font size, whatever the screen's scale.
class Font {
 public:
  explicit Font(const std::string& file, const std::string& emoji_file = "");
  ~Font();

  float Advance(char32_t character);
  float Ascent() const { return ascent_; }    // of a line, above the base line
  float Descent() const { return descent_; }  // below it
  float LineHeight() const { return ascent_ + descent_; }

  struct Look {
    float Pixels = 0;  // font size on the screen
    bool Bold = false, Italic = false;
    int Quarter = 0;  // the pen stands so many quarters of a pixel to the right
  };
  // Good until the next call.
  const GlyphBitmap& Glyph(char32_t character, const Look& look);
  void Forget();  // all that was measured and drawn

 private:
  GlyphBitmap draw(char32_t character, const Look& look);
  bool isEmoji(char32_t character) const;
  GlyphBitmap drawEmoji(char32_t character, float pixels);

  std::unique_ptr<FT_LibraryRec_, int (*)(FT_LibraryRec_*)> library_;
  std::unique_ptr<FT_FaceRec_, int (*)(FT_FaceRec_*)> face_, emoji_;
  float ascent_ = 0.94f, descent_ = 0.24f;
  std::unordered_map<char32_t, float> advances_;
  std::unordered_map<std::uint64_t, GlyphBitmap> glyphs_;
  std::size_t cached_ = 0;
};

// The app's font
Font& AppFont();

}  // namespace citywalk
