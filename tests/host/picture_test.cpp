#include "host/drawing/picture.hpp"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include "host/drawing/picture_look.hpp"

namespace citywalk {
namespace {

std::vector<std::uint8_t> FileBytes(const char* name) {
  std::ifstream file(std::string(TEST_DATA "/") + name, std::ios::binary);
  return {std::istreambuf_iterator(file), {}};
}

SharedPicture Gradient(int width, int height) {
  auto picture = std::make_shared<Picture>(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      picture->Set(x, y, {std::uint8_t(x * 10), std::uint8_t(y * 10), 7, std::uint8_t(255 - x)});
  return picture;
}

std::string Decoded(std::vector<std::uint8_t> bytes) {
  try {
    auto picture = DecodePicture(bytes);
    return fmt::format("{} x {}", picture->Width(), picture->Height());
  } catch (const PictureError& error) {
    return error.what();
  }
}

TEST(PictureTest, PiecesOfASheetCountFromTheirOwnLowerLeftCorner) {
  auto sheet = Gradient(20, 20);
  auto piece = sheet->Cut(5, 2, 4, 3);
  sheet.reset();
  EXPECT_EQ(piece->At(0, 0), (Color{50, 20, 7, 250}));
  EXPECT_EQ(piece->At(3, 2), (Color{80, 40, 7, 247}));
  EXPECT_EQ(piece->Sample({0.25f, 0.5f}), (Color{55, 30, 7, 250}));

  auto again = DecodePicture(EncodePng(*piece));
  ASSERT_EQ(again->Width(), 4);
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 4; ++x) EXPECT_EQ(again->At(x, y), piece->At(x, y));
}

TEST(PictureTest, DamagedBytesAreNoPicture) {
  auto png = EncodePng(*Gradient(40, 40));
  auto jpeg = FileBytes("grey.jpg");
  ASSERT_EQ(Decoded(jpeg), "8 x 8");

  auto cut = [](std::vector<std::uint8_t> bytes, std::size_t left) {
    bytes.resize(left);
    return bytes;
  };
  auto huge = png;
  huge[16] = huge[20] = 0x7F;  // both sides, as the header tells
  EXPECT_THAT(Decoded({}), testing::HasSubstr("neither"));
  EXPECT_THAT(Decoded({'<', 'h', 't', 'm', 'l', '>'}), testing::HasSubstr("neither"));
  for (std::size_t left = 8; left + 1 < png.size(); left += 5)
    EXPECT_THAT(Decoded(cut(png, left)), testing::HasSubstr("cut off"));  // the decoder would never end
  auto damaged = png;
  damaged[png.size() / 2] ^= 0xFF;
  EXPECT_THAT(Decoded(damaged), testing::HasSubstr("damaged"));
  EXPECT_THAT(Decoded(cut(jpeg, jpeg.size() - 2)), testing::HasSubstr("cut off"));
  EXPECT_THAT(Decoded(huge), testing::HasSubstr("too large"));

  // A small frame at its end doesn't hide how large the first one is.
  const std::uint8_t mark[] = {0xFF, 0xC0};
  auto frame = std::ranges::search(jpeg, mark).begin() - jpeg.begin();
  ASSERT_LT(frame + 9, std::ssize(jpeg));
  std::vector small(jpeg.begin() + frame, jpeg.begin() + frame + 2 + jpeg[frame + 3]);
  jpeg[frame + 5] = jpeg[frame + 7] = 0x3F;
  jpeg.insert(jpeg.end() - 2, small.begin(), small.end());
  EXPECT_THAT(Decoded(jpeg), testing::HasSubstr("too large"));
}

// Small files that would keep the decoders busy for minutes, or fill the memory
TEST(PictureTest, APictureToldOverAndOverIsRefused) {
  auto repeated = [](std::vector<std::uint8_t> bytes, std::ptrdiff_t at, std::vector<std::uint8_t> part,
                     int times) {
    for (int i = 0; i < times; ++i) bytes.insert(bytes.begin() + at, part.begin(), part.end());
    return Decoded(bytes);
  };
  auto png = EncodePng(*Gradient(40, 40));
  constexpr int kAfterHeader = 33;
  EXPECT_THAT(repeated(png, kAfterHeader, {0, 0, 0, 0, 'z', 'T', 'X', 't', 0, 0, 0, 0}, 400),
              testing::HasSubstr("too many texts"));

  auto jpeg = FileBytes("grey.jpg");
  const std::uint8_t mark[] = {0xFF, 0xDA};
  auto scan = std::ranges::search(jpeg, mark).begin() - jpeg.begin();
  std::vector one(jpeg.begin() + scan, jpeg.end() - 2);
  EXPECT_THAT(repeated(jpeg, scan, one, 500), testing::HasSubstr("too many scans"));
}

// Dark on the left and light on the right, until its mark turns it.
TEST(PictureTest, APhonesPhotoStandsUpright) {
  auto photo = FileBytes("half.jpg");
  struct Case {
    std::uint8_t mark;
    const char *size, *light;
  };
  for (auto& each : {Case{1, "16 x 8", "right"}, Case{2, "16 x 8", "left"}, Case{3, "16 x 8", "left"},
                     Case{4, "16 x 8", "right"}, Case{5, "8 x 16", "below"}, Case{6, "8 x 16", "below"},
                     Case{7, "8 x 16", "above"}, Case{8, "8 x 16", "above"}})
    for (bool little : {false, true}) {
      std::string exif = little ? std::string("Exif\0\0II*\0\x08\0\0\0\1\0\x12\1\3\0\1\0\0\0", 24)
                                : std::string("Exif\0\0MM\0*\0\0\0\x08\0\1\1\x12\0\3\0\0\0\1", 24);
      exif += little ? std::string{char(each.mark), 0, 0, 0} : std::string{0, char(each.mark), 0, 0};
      auto marked = photo;
      marked.insert(marked.begin() + 2, exif.begin(), exif.end());
      marked.insert(marked.begin() + 2, {0xFF, 0xE1, 0, std::uint8_t(exif.size() + 2)});
      EXPECT_EQ(Decoded(marked), each.size) << int(each.mark);
      EXPECT_EQ(fmt::format("{} x {}", PictureSize(marked).x, PictureSize(marked).y), each.size);
      auto picture = DecodePicture(marked);
      int right = picture->Width() - 1, top = picture->Height() - 1;
      auto light = [&](int x, int y) { return picture->At(x, y).R > 200; };
      std::string side = light(0, 0) && light(0, top)           ? "left"
                         : light(right, 0) && light(right, top) ? "right"
                         : light(0, 0) && light(right, 0)       ? "below"
                                                                : "above";
      EXPECT_EQ(side, each.light) << int(each.mark) << little;
    }
}

TEST(PictureTest, WorkersDecodeSideBySide) {
  auto png = EncodePng(*Gradient(64, 64));
  std::atomic<int> right = 0;
  std::vector<std::jthread> workers;
  for (int i = 0; i < 4; ++i)
    workers.emplace_back([&] {
      for (int k = 0; k < 50; ++k) right += DecodePicture(png)->At(3, 5) == Color{30, 50, 7, 252};
    });
  workers.clear();
  EXPECT_EQ(right, 200);
}

std::uint32_t PixelOf(const FinishedPixels& pixels, int x, int y) {
  return pixels.Argb[y * pixels.Width + x];
}

TEST(PictureLookTest, ClearPixelsLeaveNoSeamWhenScaled) {
  Picture picture(8, 8, {0, 0, 0, 0});  // black where it is clear
  for (int y = 0; y < 8; ++y)
    for (int x = 0; x < 4; ++x) picture.Set(x, y, {255, 255, 255});
  for (int size : {3, 5, 8, 20})
    for (std::uint32_t pixel : FinishPicture(picture, {.Width = size, .Height = size}).Argb)
      if (pixel >> 24) EXPECT_EQ(pixel & 0xFFFFFF, 0xFFFFFFu) << size;
}

TEST(PictureLookTest, NinePiecesKeepTheirBorders) {
  Picture frame(12, 12, {255, 255, 255});
  for (int i = 0; i < 12; ++i)
    for (int edge : {0, 1, 2, 9, 10, 11}) {
      frame.Set(i, edge, {255, 0, 0});
      frame.Set(edge, i, {255, 0, 0});
    }
  PictureBorder border{3, 3, 3, 3};
  auto red = [](const FinishedPixels& pixels, int y) {
    int count = 0;
    for (int x = 0; x < pixels.Width; ++x) count += PixelOf(pixels, x, y) == 0xFFFF0000;
    return count;
  };
  EXPECT_EQ(red(FinishPicture(frame, {.Width = 100, .Height = 40, .Border = border, .BorderScale = 1}), 20),
            6);
  EXPECT_EQ(red(FinishPicture(frame, {.Width = 100, .Height = 40, .Border = border, .BorderScale = 2}), 20),
            12);
  EXPECT_EQ(red(FinishPicture(frame, {.Width = 4, .Height = 40, .Border = border, .BorderScale = 1}), 20), 4);
}

TEST(PictureLookTest, BordersBeyondThePictureEndWithIt) {
  Picture plain(4, 4, {200, 0, 0});
  for (PictureBorder border :
       {PictureBorder{90, 0, 0, 0}, {0, 90, 90, 90}, {-9, -9, -9, -9}, {-50, 90, 0, 0}})
    for (int size : {2, 40}) {
      auto made = FinishPicture(plain, {.Width = size, .Height = size, .Border = border, .BorderScale = 1});
      EXPECT_EQ(made.Argb.size(), std::size_t(size * size));
    }
}

TEST(PictureLookTest, ShapesAreRoundSoftOrOpen) {
  Picture white(1, 1, {255, 255, 255});
  struct {
    const char* what;
    PictureLook look;
    int corner, edge, middle;  // alpha
  } cases[] = {
      {"card", {.Width = 40, .Height = 30, .Radius = 8}, 0, 255, 255},
      {"plain", {.Width = 40, .Height = 30, .Grey = true}, 255, 255, 255},
      {"hole", {.Width = 40, .Height = 30, .Radius = 8, .Hole = true}, 255, 0, 0},
      {"shadow", {.Width = 60, .Height = 60, .Radius = 8, .Softness = 16}, 0, 0, 0},
      {"larger radius than room", {.Width = 20, .Height = 20, .Radius = 90}, 0, 255, 255},
  };
  for (auto& [what, look, corner, edge, middle] : cases) {
    auto pixels = FinishPicture(white, look);
    int right = look.Width - 1, lower = look.Height - 1;
    for (auto [x, y] : {std::pair{0, 0}, {right, 0}, {0, lower}, {right, lower}})
      EXPECT_NEAR(PixelOf(pixels, x, y) >> 24, corner, 3) << what;
    EXPECT_NEAR(PixelOf(pixels, 0, look.Height / 2) >> 24, edge, 3) << what;
    EXPECT_NEAR(PixelOf(pixels, look.Width / 2, look.Height / 2) >> 24, middle, 3) << what;
  }
}

}  // namespace
}  // namespace citywalk
