/*
 * Turns characters into bitmaps and advance widths with FreeType. Glyph looks in a cache by
 * character and look; on a miss, draw renders the outline as grey coverage or leaves emoji to
 * drawEmoji, which scales a colour picture. Advance keeps its widths, in ems, in a second cache.
 * Forget empties both, and Glyph calls it once the bitmaps exceed their byte budget. Without a
 * readable main font, glyphs come out empty and advances are 1.
 */
#include "host/text/font.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include "host/base/log.hpp"
#include "host/drawing/picture_look.hpp"

namespace citywalk {
namespace {

constexpr std::size_t kCacheBytes = 8 << 20;
constexpr float kEmojiWidth = 1.1f, kEmojiAdvance = 1.2f;
constexpr float kEmojiMiddle = 0.38f;  // as of a Chinese character
constexpr const char* kEmojiFile = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";
constexpr const char* kFontFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

FT_LibraryRec_* StartLibrary() {
  FT_Library library = nullptr;
  FT_Init_FreeType(&library);
  return library;
}

FT_FaceRec_* OpenFace(FT_Library library, const std::string& file) {
  FT_Face face = nullptr;
  if (FT_New_Face(library, file.c_str(), 0, &face) || !FT_IS_SCALABLE(face)) {
    LogError("The font {} can't be read: texts stay invisible", file);
    FT_Done_Face(face);
    return nullptr;
  }
  return face;
}

// Without it emoji are empty boxes.
FT_FaceRec_* OpenPictures(FT_Library library, const std::string& file) {
  FT_Face face = nullptr;
  if (file.empty() || FT_New_Face(library, file.c_str(), 0, &face)) return nullptr;
  if (FT_Select_Size(face, 0) == 0) return face;
  FT_Done_Face(face);
  return nullptr;
}

// FreeType gives blue first and colours multiplied by alpha.
std::uint32_t FromBgra(const unsigned char* pixel) {
  std::uint32_t alpha = pixel[3], argb = alpha;
  // Alpha goes in first and ends in the top byte. Blue 64 at alpha 128 becomes 64 * 255 / 128 =
  // 127; alpha 0 gives 0 instead of a division by zero.
  for (int part : {2, 1, 0}) argb = argb << 8 | (alpha ? std::min(pixel[part] * 255u / alpha, 255u) : 0);
  return argb;
}

}  // namespace

Font::Font(const std::string& file, const std::string& emoji_file)
    : library_(StartLibrary(), FT_Done_FreeType),
      face_(OpenFace(library_.get(), file), FT_Done_Face),
      emoji_(OpenPictures(library_.get(), emoji_file), FT_Done_Face) {
  if (!face_) return;
  ascent_ = static_cast<float>(face_->ascender) / face_->units_per_EM;
  // FreeType's descender is negative below the baseline: -200 of 1000 units gives 0.2.
  descent_ = static_cast<float>(-face_->descender) / face_->units_per_EM;
}

Font::~Font() = default;

float Font::Advance(char32_t character) {
  auto [known, added] = advances_.try_emplace(character, 1.0f);
  if (!added || !face_) return known->second;
  if (isEmoji(character)) return known->second = kEmojiAdvance;
  FT_Fixed units = 0;
  FT_Get_Advance(face_.get(), FT_Get_Char_Index(face_.get(), character), FT_LOAD_NO_SCALE, &units);
  return known->second = static_cast<float>(units) / face_->units_per_EM;
}

const GlyphBitmap& Font::Glyph(char32_t character, const Look& look) {
  auto size = static_cast<std::uint64_t>(std::lround(look.Pixels * 64));
  // Size in 64ths of a pixel from bit 32, character from bit 8, then bold, italic and the quarter,
  // which must stay within 0 to 3. A bold 'A' at 16 pixels and quarter 1 has 1024 above and 65 *
  // 256 + 8 + 1 = 16649 below.
  auto key = size << 32 | std::uint64_t{character} << 8 | look.Bold << 3 | look.Italic << 2 | look.Quarter;
  if (auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;
  // Clearing comes before the insertion, so the new reference stays valid, but those returned
  // earlier don't outlive it.
  if (cached_ > kCacheBytes) Forget();
  auto& glyph = glyphs_[key] = draw(character, look);
  cached_ += sizeof(glyph) + glyph.Coverage.size() + glyph.Colors.size() * 4;
  return glyph;
}

void Font::Forget() {
  advances_.clear();
  glyphs_.clear();
  cached_ = 0;
}

bool Font::isEmoji(char32_t character) const {
  // Index 0 means that a font lacks the character, so the main font goes first. Callers check
  // face_ beforehand.
  return emoji_ && FT_Get_Char_Index(face_.get(), character) == 0 &&
         FT_Get_Char_Index(emoji_.get(), character) != 0;
}

GlyphBitmap Font::drawEmoji(char32_t character, float pixels) {
  if (FT_Load_Char(emoji_.get(), character, FT_LOAD_COLOR)) return {};
  auto& drawn = emoji_->glyph->bitmap;
  if (drawn.pixel_mode != FT_PIXEL_MODE_BGRA || drawn.width == 0 || drawn.rows == 0) return {};
  std::vector<std::uint32_t> argb;
  argb.reserve(drawn.width * drawn.rows);
  for (unsigned row = 0; row < drawn.rows; ++row)
    for (unsigned x = 0; x < drawn.width; ++x)
      argb.push_back(FromBgra(drawn.buffer + row * drawn.pitch + x * 4));
  auto picture = Picture::Of(static_cast<int>(drawn.width), static_cast<int>(drawn.rows), std::move(argb));

  float width = pixels * kEmojiWidth, height = width * picture->Height() / picture->Width();
  auto small = FinishPicture(*picture, {.Width = std::max(1, static_cast<int>(std::lround(width))),
                                        .Height = std::max(1, static_cast<int>(std::lround(height)))});
  // The spare advance is split between both sides. At 20 pixels a square picture is 22 wide and
  // high, starts 1 from the left and has its top at 7.6 + 11, rounded to 19, above the baseline.
  GlyphBitmap glyph{static_cast<int>(std::lround(pixels * (kEmojiAdvance - kEmojiWidth) / 2)),
                    static_cast<int>(std::lround(pixels * kEmojiMiddle + height / 2)),
                    small.Width,
                    small.Height,
                    {},
                    std::move(small.Argb)};
  for (auto color : glyph.Colors) glyph.Coverage.push_back(static_cast<std::uint8_t>(color >> 24));
  return glyph;
}

GlyphBitmap Font::draw(char32_t character, const Look& look) {
  if (face_ && isEmoji(character)) return drawEmoji(character, look.Pixels);
  auto* face = face_.get();
  if (!face || FT_Set_Char_Size(face, 0, std::lround(look.Pixels * 64), 0, 0) ||
      FT_Load_Char(face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
    return {};
  auto& outline = face->glyph->outline;
  if (look.Bold) {  // the font has no bold of its own
    // At 28 pixels this is 64 units, one whole pixel. Emboldening grows the outline to the right
    // and upwards, so it's moved back by half.
    auto strength = std::lround(look.Pixels * 64 / 28);
    FT_Outline_Embolden(&outline, strength);
    FT_Outline_Translate(&outline, -strength / 2, -strength / 2);
  }
  if (look.Italic) {
    // In 16.16 fixed point 0x3333 is about 0.2: a point 10 pixels above the baseline moves 2 to
    // the right, and the baseline stays.
    FT_Matrix slant{0x10000, 0x3333, 0, 0x10000};
    FT_Outline_Transform(&outline, &slant);
  }
  // Outline units are 64ths of a pixel, so quarter 3 shifts by 48, or 0.75 pixels.
  FT_Outline_Translate(&outline, look.Quarter * 16, 0);
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return {};

  auto& drawn = face->glyph->bitmap;
  GlyphBitmap glyph{face->glyph->bitmap_left,
                    face->glyph->bitmap_top,
                    static_cast<int>(drawn.width),
                    static_cast<int>(drawn.rows),
                    {},
                    {}};
  glyph.Coverage.reserve(drawn.width * drawn.rows);
  for (unsigned row = 0; row < drawn.rows; ++row) {
    // Rows may be padded, so they're found by pitch and copied by width.
    auto* pixels = drawn.buffer + row * drawn.pitch;
    glyph.Coverage.insert(glyph.Coverage.end(), pixels, pixels + drawn.width);
  }
  return glyph;
}

Font& AppFont() {
  static Font font(kFontFile, kEmojiFile);
  return font;
}

}  // namespace citywalk
