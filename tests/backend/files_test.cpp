#include "backend/files.hpp"
#include "fixture.hpp"
#include "host/drawing/picture.hpp"

namespace citywalk {
namespace {

class ServedFilesTest : public BackendTest {};

TEST_F(ServedFilesTest, ScalesPictures) {
  AddFile("place/tower.png", AsText(EncodePng(Picture(300, 200, {200, 100, 50, 255}))));
  struct Case {
    const char* query;
    int width, height;
  };
  for (auto& each :
       {Case{"", 300, 200}, Case{"?imageMogr2/thumbnail/150x", 150, 100},
        Case{"?imageMogr2/thumbnail/x50", 75, 50}, Case{"?imageMogr2/thumbnail/150x50", 75, 50},
        Case{"?imageMogr2/thumbnail/150x50r", 150, 100}, Case{"?imageMogr2/thumbnail/150x50!", 150, 50},
        Case{"?imageMogr2/thumbnail/900x", 300, 200}, Case{"?imageMogr2/thumbnail/x", 300, 200},
        Case{"?imageMogr2/thumbnail/99999x1!", 300, 200}, Case{"?imageslim", 300, 200}}) {
    auto reply = Ask(std::string("/place/tower.png") + each.query);
    auto picture = DecodePicture(AsBytes(reply.Body));
    EXPECT_EQ(picture->Width(), each.width) << each.query;
    EXPECT_EQ(picture->Height(), each.height) << each.query;
    EXPECT_EQ(picture->At(picture->Width() / 2, 0), Color(200, 100, 50, 255)) << each.query;
  }
}

TEST_F(ServedFilesTest, ATravelReportHasALanternForEachStation) {
  Color white, red{255, 0, 0, 255};
  AddFile("activity/report.png", AsText(EncodePng(Picture(622, 200, white))));
  AddFile("activity/lantern.png", AsText(EncodePng(Picture(10, 10, red))));
  for (auto [stations, drawn] : {std::pair("1", 1), {"6", 6}, {"0", 1}, {"99999999", 30}}) {
    auto reply = Ask(std::string("/activity/report.png?line=2&stations=") + stations);
    auto picture = DecodePicture(AsBytes(reply.Body));
    int lanterns = 0, letters = 0;
    for (int y = 0; y < picture->Height(); ++y)
      for (int x = 0; x < picture->Width(); ++x) {
        lanterns += picture->At(x, y) == red;
        letters += picture->At(x, y).R < 100;
      }
    EXPECT_EQ(lanterns, drawn * 100) << stations;
    EXPECT_GT(letters, 100) << "the line's name is missing";
  }
  EXPECT_EQ(Ask("/activity/report.png?line=999&stations=2").Status, 200) << "a line that is gone";
  AddFile("activity/report.png", "a photo of another kind");
  EXPECT_EQ(Ask("/activity/report.png?line=2&stations=2").Body, "a photo of another kind");
}

TEST_F(ServedFilesTest, GivesParts) {
  AddFile("map.bin", "0123456789");
  AddFile("none.bin", "");
  struct Case {
    const char *range, *body;
    int status = 206;
  };
  for (auto& each : {Case{"bytes=4-", "456789"}, Case{"bytes=2-4", "234"}, Case{"bytes=-3", "789"},
                     Case{"bytes=8-99", "89"}, Case{"bytes=10-", "", 416}, Case{"bytes=5-2", "", 416},
                     Case{"bytes=x-", "0123456789", 200}, Case{"bytes=-", "0123456789", 200},
                     Case{"bytes=99999999999999999999999-", "0123456789", 200}}) {
    auto reply = Ask({.Address = "/map.bin", .Headers = {{"Range", each.range}}});
    EXPECT_EQ(reply.Status, each.status) << each.range;
    EXPECT_EQ(reply.Body, each.body) << each.range;
  }
  EXPECT_EQ(Ask({.Address = "/none.bin", .Headers = {{"Range", "bytes=0-"}}}).Status, 200);
}

TEST_F(ServedFilesTest, NothingOutsideItsFoldersCanBeRead) {
  AddFile("map.bin", "map");
  WriteFile(Folder / "secret.json", "{}");
  WriteFile(Folder / "secret", "secret");
  for (auto* path :
       {"/%2e%2e/secret", "/a/%2e%2e/%2e%2e/secret", "/..%2fsecret", "//etc/passwd", "/%2fetc/passwd",
        "/map.bin%00", "/", "/static-pages?flag=../../secret", "/static-pages?flag=/etc/passwd"})
    EXPECT_EQ(Ask(path).Status, 404) << path;
  EXPECT_EQ(Ask("/a/../map.bin").Body, "map");
}

TEST_F(ServedFilesTest, APhotoThatIsTakenAnewHasItsOwnCode) {
  backend::Files files({Folder / "files"});
  std::set<std::string> codes{files.ViewCode("gate.png")};
  for (int bright : {0, 1}) {
    Picture photo(48, 48, {0, 0, 0, 255});
    for (int y = 0; y < 48; ++y)
      for (int x = 0; x < 24; ++x) photo.Set(x + 24 * bright, y, {});
    AddFile("gate.png", AsText(EncodePng(photo)));
    last_write_time(Folder / "files/gate.png",
                    std::filesystem::file_time_type::clock::now() + std::chrono::hours(bright));
    codes.insert(files.ViewCode("gate.png"));
  }
  EXPECT_EQ(codes.size(), 3);
}

TEST_F(ServedFilesTest, ACityMayHaveItsOwnPage) {
  for (auto [flags, words] : {std::pair("user-privacy", "隐私政策"),
                              {"home", "枕溪今日"},
                              {"home&city=310100", "枕溪今日"},
                              {"home&city=990200", "云汀今日"}})
    EXPECT_THAT(Ask(fmt::format("/static-pages?flag={}", flags)).Body, testing::HasSubstr(words));
}

}  // namespace
}  // namespace citywalk
