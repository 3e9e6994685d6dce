#include "host/font.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include "host/log.hpp"

namespace citywalk {
namespace {

constexpr std::size_t kCacheBytes = 8 << 20;
std::string font_file = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";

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

}  // namespace

Font::Font(const std::string& file)
    : library_(StartLibrary(), FT_Done_FreeType), face_(OpenFace(library_.get(), file), FT_Done_Face) {
  if (!face_) return;
  ascent_ = static_cast<float>(face_->ascender) / face_->units_per_EM;
  descent_ = static_cast<float>(-face_->descender) / face_->units_per_EM;
}

Font::~Font() = default;

float Font::Advance(char32_t character) {
  auto [known, added] = advances_.try_emplace(character, 1.0f);
  if (!added || !face_) return known->second;
  FT_Fixed units = 0;
  FT_Get_Advance(face_.get(), FT_Get_Char_Index(face_.get(), character), FT_LOAD_NO_SCALE, &units);
  return known->second = static_cast<float>(units) / face_->units_per_EM;
}

const GlyphBitmap& Font::Glyph(char32_t character, const Look& look) {
  auto size = static_cast<std::uint64_t>(std::lround(look.Pixels * 64));
  auto key = size << 32 | std::uint64_t{character} << 8 | look.Bold << 3 | look.Italic << 2 | look.Quarter;
  if (auto known = glyphs_.find(key); known != glyphs_.end()) return known->second;
  if (cached_ > kCacheBytes) Forget();
  auto& glyph = glyphs_[key] = draw(character, look);
  cached_ += sizeof(glyph) + glyph.Coverage.size();
  return glyph;
}

void Font::Forget() {
  advances_.clear();
  glyphs_.clear();
  cached_ = 0;
}

GlyphBitmap Font::draw(char32_t character, const Look& look) {
  auto* face = face_.get();
  if (!face || FT_Set_Char_Size(face, 0, std::lround(look.Pixels * 64), 0, 0) ||
      FT_Load_Char(face, character, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
    return {};
  auto& outline = face->glyph->outline;
  if (look.Bold) {  // the font has no bold of its own
    auto strength = std::lround(look.Pixels * 64 / 28);
    FT_Outline_Embolden(&outline, strength);
    FT_Outline_Translate(&outline, -strength / 2, -strength / 2);
  }
  if (look.Italic) {
    FT_Matrix slant{0x10000, 0x3333, 0, 0x10000};
    FT_Outline_Transform(&outline, &slant);
  }
  FT_Outline_Translate(&outline, look.Quarter * 16, 0);
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return {};

  auto& drawn = face->glyph->bitmap;
  GlyphBitmap glyph{face->glyph->bitmap_left,
                    face->glyph->bitmap_top,
                    static_cast<int>(drawn.width),
                    static_cast<int>(drawn.rows),
                    {}};
  glyph.Coverage.reserve(drawn.width * drawn.rows);
  for (unsigned row = 0; row < drawn.rows; ++row) {
    auto* pixels = drawn.buffer + row * drawn.pitch;
    glyph.Coverage.insert(glyph.Coverage.end(), pixels, pixels + drawn.width);
  }
  return glyph;
}

Font& AppFont() {
  static Font font(font_file);
  return font;
}

void SetFontFile(std::string file) { font_file = std::move(file); }

}  // namespace citywalk
