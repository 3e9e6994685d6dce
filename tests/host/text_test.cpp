/*
 * Follows text from its markup to painted quads: tags become styled pieces, these are laid out as
 * glyphs in lines, and the paint colours them. Pieces and Lines turn the results into strings that
 * can be compared. Widths rest on a font size of 32, at which a Chinese character is 32 wide.
 * Points in a layout have y growing upwards, and places in the text count UTF-16 units of the
 * source, tags included.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "host/base/utf16.hpp"
#include "host/text/font.hpp"
#include "host/text/text_layout.hpp"
#include "host/text/text_paint.hpp"

namespace citywalk {
namespace {

// "需[b]同意[b c004EFF link0]…": every piece with what its markup changed.
std::string Pieces(std::string_view text) {
  std::string all;
  for (auto& [piece, look] : ReadMarkup(text, TextLook{32}).Pieces) {
    std::string marks;
    if (look.Bold) marks += " b";
    if (look.Italic) marks += " i";
    if (look.Size != 32) marks += fmt::format(" {}", look.Size);
    if (look.Color) marks += fmt::format(" {:02X}{:02X}{:02X}", look.Color->R, look.Color->G, look.Color->B);
    if (look.Link >= 0) marks += fmt::format(" link{}", look.Link);
    // Each mark starts with a space, so the first one is cut off. Unmarked pieces stay bare.
    all += marks.empty() ? std::string(piece) : fmt::format("[{}:{}]", marks.substr(1), piece);
  }
  return all;
}

// The lines as they are shown, "|" between them.
std::string Lines(const TextLayout& layout) {
  std::string all;
  for (auto& line : layout.Lines) {
    if (&line != &layout.Lines[0]) all += '|';
    // Begin and End are indices into Glyphs, not places in the text. A line break has a glyph too,
    // which is left out here.
    for (int i = line.Begin; i < line.End; ++i)
      if (layout.Glyphs[i].Character != '\n') AppendCharacter(all, layout.Glyphs[i].Character);
  }
  return all;
}

// A text in lines that hold so many Chinese characters.
std::string Wrapped(std::string_view text, int characters) {
  // The height of 0 does not shorten anything, as the default style shows what overflows.
  return Lines(LayOutText(text, {}, {characters * 32.0f, 0}));
}

}  // namespace

TEST(Markup, ReadsNestedTagsAndLeavesTheRestAsText) {
  // A closing tag ends its own kind, even when others opened later are still open, and a nested
  // size gives way to the outer one again. Unknown tags, tags without a partner and values that
  // are malformed or out of range stay in the text as written.
  const std::pair<const char*, const char*> cases[] = {
      {"您已到达<b>文昌阁</b>", "您已到达[b:文昌阁]"},
      {"<size=25>¥</size><size=40>99.5</size>起", "[25:¥][40:99.5]起"},
      {"<color=#FFBA27><size=25>可<b>重</b>开</size></color>。",
       "[25 FFBA27:可][b 25 FFBA27:重][25 FFBA27:开]。"},
      {"<color=\"#ffeb66\">30秒</color><color=red>过期</color>", "[FFEB66:30秒][FF0000:过期]"},
      {"同意<a href=Law><color=#004EFF>《合同》</color></a>和<a href=老 街>路</a>",
       "同意[004EFF link0:《合同》]和[link1:路]"},
      {"<b>粗<i>斜</b>体</i>", "[b:粗][b i:斜][i:体]"},  // closed in the wrong order
      {"<size=50>大<size=20>小</size>大</size>", "[50:大][20:小][50:大]"},
      {"<小明>离开了剧本", "<小明>离开了剧本"},
      {"a < b > c <> <", "a < b > c <> <"},
      {"<b>没有结尾", "<b>没有结尾"},
      {"没有开头</b>", "没有开头</b>"},
      {"<color=#12>x</color> <size=-3>y</size> <size=1e9>z</size>",
       "<color=#12>x</color> <size=-3>y</size> <size=1e9>z</size>"},
      {"<<b>x</b>>", "<[b:x]>"},
  };
  for (auto& [text, expected] : cases) EXPECT_EQ(Pieces(text), expected);
}

TEST(TextLayout, BreaksLinesAsChineseReadersExpect) {
  EXPECT_EQ(Wrapped("青枫漫游实景剧本", 3), "青枫漫|游实景|剧本");
  EXPECT_EQ(Wrapped("青枫漫，游实景。", 3), "青枫|漫，游|实景。");  // no line starts with a mark
  EXPECT_EQ(Wrapped("青枫《漫游》", 3), "青枫|《漫|游》");          // none ends with an opening one
  EXPECT_EQ(Wrapped("他说……好——吧", 4), "他说……|好——吧");
  EXPECT_EQ(Wrapped("全程12.5公里", 3), "全程|12.5公|里");  // numbers stay whole
  // The space stays at the end of its line and does not start the next.
  EXPECT_EQ(Wrapped("city walk guide", 3), "city |walk |guide");
  EXPECT_EQ(Wrapped("Donaudampfschiff", 4), "Donaud|ampfsch|iff");  // wider than a line
  // "\r\n" is one break, and a break at the end opens an empty last line.
  EXPECT_EQ(Wrapped("一\r\n二\n\n三\n", 9), "一|二||三|");
  EXPECT_EQ(Wrapped("", 9), "");
  // A line takes at least one character even without any width, so the breaking always gets on.
  EXPECT_EQ(Wrapped("青枫", 0), "青|枫");
}

TEST(TextLayout, CentredLinesLeaveNoCharacterAloneAndWordsWhole) {
  auto centred = [](std::string_view text) {
    // The line holds 15 characters and the first text has 16. Filled from the start it would leave
    // a tiny rest, so it is split 8 and 8.
    return Lines(LayOutText(text, {.Alignment = Alignment::MiddleCenter}, {15 * 32, 0}));
  };
  EXPECT_EQ(centred("如您还未到现场，也可提前预览哦。"), "如您还未到现场，|也可提前预览哦。");
  EXPECT_EQ(centred("MaximilianMustermann离开了剧本"), "MaximilianMustermann|离开了剧本");
}

TEST(TextLayout, MeasuresWhatItLaysOut) {
  float line = MeasureText("", {}).y;
  // Even an empty text is one line high.
  EXPECT_NEAR(line, 32 * AppFont().LineHeight(), 0.01);
  EXPECT_EQ(MeasureText("青枫漫游", {}), glm::vec2(128, line));
  TextStyle loose{.LineSpacing = 1.5f};
  // A width of 64 makes two lines. The spacing counts for the second but not the first: 1 + 1.5 =
  // 2.5.
  EXPECT_NEAR(MeasureText("青枫漫游", loose, 64).y, line * 2.5f, 0.01);
  // A rectangle fitted to the text holds it on one line.
  auto size = MeasureText("全程12.5公里 ok", {});
  EXPECT_EQ(LayOutText("全程12.5公里 ok", {}, size).Lines.size(), 1u);
  EXPECT_NEAR(MeasureText("小<size=64>大</size>", {}).y, 2 * line, 0.01);
}

TEST(TextLayout, AlignsInNinePositions) {
  for (int place = 0; place < 9; ++place) {
    TextStyle style{.Alignment = static_cast<Alignment>(place)};
    auto layout = LayOutText("青枫", style, {164, 200});
    auto box = Union(layout.BoxOf(layout.Glyphs[0]), layout.BoxOf(layout.Glyphs[1]));
    glm::vec2 free = glm::vec2{164, 200} - box.Size;
    // place % 3 is the column and place / 3 the row from the top. For place 1 that is x (164 - 64)
    // / 2 = 50 and y the full free height, as y grows upwards.
    EXPECT_NEAR(box.Min.x, free.x * (place % 3) / 2, 0.01);
    EXPECT_NEAR(box.Min.y, free.y * (2 - place / 3) / 2, 0.01);
  }
}

TEST(TextLayout, ShortensWhatIsTooLong) {
  float line = MeasureText("", {}).y;
  auto cut = [&](const char* text, TextOverflow overflow, bool wrapping, glm::vec2 room) {
    auto layout = LayOutText(text, {.Wrapping = wrapping, .Overflow = overflow}, room);
    // Visible is the place in the source up to which it is shown. Two full lines give 3 for the
    // tag, 2, 4 for the closing tag, and 4 characters: 13.
    return fmt::format("{} {}", Lines(layout), layout.Visible);
  };
  const char* text = "<b>青枫</b>漫游实景剧本";
  EXPECT_EQ(cut(text, TextOverflow::Show, true, {96, line}), "青枫漫|游实景|剧本 15");
  EXPECT_EQ(cut(text, TextOverflow::Cut, true, {96, line * 2}), "青枫漫|游实景 13");
  // The ellipsis needs 32 of its own, so one more character gives way and 12 are left.
  EXPECT_EQ(cut(text, TextOverflow::Ellipsis, true, {96, line * 2}), "青枫漫|游实… 12");
  EXPECT_EQ(cut(text, TextOverflow::Ellipsis, true, {96, line * 3}), "青枫漫|游实景|剧本 15");
  EXPECT_EQ(cut(text, TextOverflow::Ellipsis, false, {96, line}), "青枫… 9");
  EXPECT_EQ(cut("青枫漫\n游\n", TextOverflow::Ellipsis, true, {96, line}), "青枫… 2");
  EXPECT_EQ(cut("青枫漫\n\n", TextOverflow::Ellipsis, true, {96, line}), "青枫漫 4");  // nothing is missing
  // The first character is kept even if there is no room at all.
  EXPECT_EQ(cut("青", TextOverflow::Ellipsis, true, {0, 0}), "青 1");
  EXPECT_EQ(cut("青", TextOverflow::Ellipsis, false, {0, 0}), "青 1");
}

TEST(TextLayout, ShrinksUntilItFits) {
  TextStyle style{.Overflow = TextOverflow::Shrink, .SmallestFontSize = 20};
  EXPECT_EQ(LayOutText("青枫漫游", style, {128, 40}).Looks[0].Size, 32);
  // Four characters share 100, which gives 25 each.
  EXPECT_EQ(LayOutText("青枫漫游", style, {100, 40}).Looks[0].Size, 25);
  auto smallest = LayOutText("青枫漫游", style, {62, 24});
  EXPECT_EQ(smallest.Looks[0].Size, 20);
  // 62 / 4 is below the smallest size of 20, so it stays there and shortens: two characters and
  // the ellipsis take 60.
  EXPECT_EQ(Lines(smallest), "青枫…");
}

TEST(TextLayout, PlacesCountCharactersOfTheText) {
  auto layout = LayOutText("<b>青</b>😀枫\n漫游", {}, {128, 200});
  // The tags take 3 and 4, the emoji 2, the break 1 and the characters 4: 14. Place 5 is inside a
  // tag and has no glyph.
  EXPECT_EQ(layout.Length, 14);
  EXPECT_EQ(layout.GlyphAt(3)->Character, U'青');
  EXPECT_EQ(layout.GlyphAt(10)->Character, U'枫');
  EXPECT_EQ(layout.GlyphAt(5), nullptr);
  EXPECT_EQ(layout.Lines[1].First, 12);
  // The range runs over the line break, so it needs a box on each line.
  EXPECT_EQ(layout.Boxes(10, 13).size(), 2u);
  EXPECT_EQ(layout.BoxOf(*layout.GlyphAt(13)).Min.x, 32);
}

TEST(TextLayout, WhatComesAlongWithPastedTextLeavesNoBoxes) {
  // Direction marks, separators, a soft hyphen and control characters get no glyph, which leaves
  // the two characters.
  EXPECT_EQ(LayOutText("\u202e青\u2028\u00ad\u2067\ufeff枫\x7f\u0085", {}, {128, 200}).Glyphs.size(), 2u);
}

TEST(TextLayout, FindsLinksOnEveryLine) {
  auto layout =
      LayOutText("需同意<a href=Law>《用户协议》</a>和<a href=Privacy>《隐私》</a>", {}, {160, 200});
  EXPECT_EQ(Lines(layout), "需同意《用|户协议》和|《隐私》");
  auto hit = [&](glm::vec2 point) {
    auto* link = layout.LinkAt(point);
    return link ? *link : "";
  };
  // A width of 160 holds five characters, so the first link is broken and needs a box on each of
  // its lines.
  EXPECT_EQ(layout.LinkBoxes(0).size(), 2u);
  EXPECT_EQ(hit({120, 190}), "Law");
  EXPECT_EQ(hit({10, 150}), "Law");
  EXPECT_EQ(hit({40, 110}), "Privacy");
  EXPECT_EQ(hit({40, 190}), "");
}

TEST(TextLayout, CaretGoesThereAndBack) {
  auto layout = LayOutText("青枫ab\n\n漫游", {.Markup = false}, {300, 300});
  for (int index = 0; index <= layout.Length; ++index) {
    auto box = layout.CaretBox(index);
    // One to the right of the caret and at its middle height, the point must lead back to the same
    // index, on the empty line too.
    EXPECT_EQ(layout.IndexNear({box.Min.x + 1, box.Center().y}), index);
  }
  // Far to the right of the first line means the place before its break, 4, and not the start of
  // the next line.
  EXPECT_EQ(layout.IndexNear({999, 299}), 4);
  EXPECT_EQ(layout.IndexNear({999, -99}), layout.Length);
  EXPECT_EQ(layout.LineOf(5), 1);
}

TEST(TextPaint, MarkedWordsAreReadOnLightGroundToo) {
  TextLayout layout = LayOutText("<color=#FFBA27>甲</color>", {}, {100, 100});
  EXPECT_EQ(QuadsOf(layout, {255, 255, 255}, 1)[0].Colors[0], (Color{0xFF, 0xBA, 0x27}));
  // With white text the marked colour stays as it is. With dark text it is darkened, red from 255
  // to below 170, while the order of red, green and blue keeps its hue.
  Color dark = QuadsOf(layout, {36, 48, 45}, 1)[0].Colors[0];
  EXPECT_LT(dark.R, 170);
  EXPECT_GT(dark.R, dark.G);
  EXPECT_GT(dark.G, dark.B);
}

TEST(Font, DrawsWhatTheAppNeeds) {
  for (char32_t character : std::u32string_view(U"青aZ0，。“”…¥★①·—《》")) {
    EXPECT_GT(AppFont().Advance(character), 0);
    EXPECT_FALSE(AppFont().Glyph(character, {32}).Coverage.empty()) << static_cast<int>(character);
  }
  auto& smile = AppFont().Glyph(U'😀', {32});
  EXPECT_EQ(smile.Width, 35);
  // A glyph with colours of its own has one for each coverage value. Others have none.
  EXPECT_EQ(smile.Colors.size(), smile.Coverage.size());
  EXPECT_TRUE(AppFont().Glyph(U'★', {32}).Colors.empty());
  // The skin tone after the thumb is dropped and does not show as a character of its own.
  EXPECT_EQ(Lines(LayOutText("👍🏽好", {}, {999, 99})), "👍好");
  EXPECT_EQ(Lines(LayOutText("26℃", {}, {999, 99})), "26°C");  // the font's own ℃ is empty
  // A font file that cannot be found gives empty glyphs and does not throw.
  EXPECT_TRUE(Font("/no/such/font").Glyph(U'青', {32}).Coverage.empty());
}

}  // namespace citywalk
