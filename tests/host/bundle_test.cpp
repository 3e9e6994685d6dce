#include "host/data/bundle.hpp"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zip.h>

#include "host/base/files.hpp"

namespace citywalk {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::string Zip(const std::map<std::string, std::string>& files) {
  auto path = std::filesystem::path(testing::TempDir()) / fmt::format("bundle_test.{}", getpid());
  zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (auto& [name, text] : files) {
    auto place = zip_file_add(zip, name.c_str(), zip_source_buffer(zip, text.data(), text.size(), 0), 0);
    zip_set_file_compression(zip, place, ZIP_CM_STORE, 0);
  }
  zip_close(zip);
  std::string bytes = ReadFile(path);
  std::filesystem::remove(path);
  return bytes;
}

std::string ErrorOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const BundleError& error) {
    return error.what();
  }
  return "no error";
}

TEST(Bundle, FindsAssetsByNameAndKind) {
  auto bundle = Bundle::Read(Zip({{"click.ogg", "sound"},
                                  {"click.png", "picture"},
                                  {"ModelConfigData/Figures.json", "[]"},
                                  {"read.me", ""}}),
                             "ui");
  EXPECT_EQ(bundle->Load(AssetKind::Sound, "click"), "sound");
  EXPECT_EQ(bundle->Load(AssetKind::Picture, "click"), "picture");
  EXPECT_EQ(bundle->Load(AssetKind::Text, "ModelConfigData/Figures"), "[]");
  EXPECT_EQ(bundle->Load(AssetKind::Text, "click"), std::nullopt);
}

TEST(Bundle, OrdersPiecesByNumber) {
  std::map<std::string, std::string> tiles = {{"3/1.png", ""}, {"2.png", ""}};
  for (int i = 1; i <= 11; ++i) tiles[fmt::format("2/{}.png", i)] = std::to_string(i);
  auto bundle = Bundle::Read(Zip(tiles), "area_35_2");
  EXPECT_THAT(bundle->Pieces("2"),
              ElementsAre("2/1", "2/2", "2/3", "2/4", "2/5", "2/6", "2/7", "2/8", "2/9", "2/10", "2/11"));
}

TEST(Bundle, NamesWhatIsDamaged) {
  std::string bytes = Zip({{"a.txt", "good text"}, {"b.txt", "flipped text"}});
  bytes[bytes.find("flipped")] ^= 1;
  auto bundle = Bundle::Read(bytes, "txt");
  EXPECT_EQ(bundle->Load(AssetKind::Text, "a"), "good text");
  EXPECT_EQ(ErrorOf([&] { bundle->Load(AssetKind::Text, "b"); }), "b in txt is damaged");

  EXPECT_THAT(ErrorOf([&] { Bundle::Read(bytes.substr(0, bytes.size() / 2), "txt"); }),
              HasSubstr("txt is not a valid asset bundle"));
  EXPECT_THAT(ErrorOf([] { Bundle::Open("/nowhere/gui"); }),
              HasSubstr("/nowhere/gui is not a valid asset bundle"));
}

TEST(Bundle, RefusesPicturesThatFillTheMemory) {
  std::string large(17 << 20, 'x');
  auto bundle = Bundle::Read(Zip({{"a.png", large}, {"a.txt", large}}), "map");
  EXPECT_EQ(ErrorOf([&] { bundle->Load(AssetKind::Picture, "a"); }), "a in map is damaged");
  EXPECT_EQ(bundle->Load(AssetKind::Text, "a")->size(), large.size());
}

TEST(Bundle, RefusesNamesThatLeaveIt) {
  for (std::string name : {"../gui.xml", "/etc/a.txt", "a/../../b.png"})
    EXPECT_THAT(ErrorOf([&] {
                  Bundle::Read(Zip({{name, "x"}}), "gui");
                }),
                HasSubstr("leaves its folder"))
        << name;
}

// Whatever the fuzzer once found must stay harmless.
TEST(Bundle, SurvivesBrokenFiles) {
  for (auto& entry : std::filesystem::directory_iterator(TEST_DATA "/broken_bundles")) {
    std::string bytes = ReadFile(entry.path());
    ErrorOf([&] {
      auto bundle = Bundle::Read(bytes, "broken");
      for (AssetKind kind : {AssetKind::Picture, AssetKind::Text, AssetKind::Xml})
        for (auto& name : bundle->Names(kind)) ErrorOf([&] { bundle->Load(kind, name); });
    });
  }
}

}  // namespace
}  // namespace citywalk
