#include "host/base/files.hpp"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>

#include "../folder.hpp"
#include "host/base/log.hpp"
#include "host/data/preferences.hpp"

namespace citywalk {
namespace {

TEST(FilesTest, AnUnfinishedFileLeavesTheOldOne) {
  TestFolder folder;
  WriteFile(folder / "a.txt", "old");
  {
    NewFile file(folder / "a.txt");
    file.Write("half of the n");
  }
  EXPECT_EQ(ReadFile(folder / "a.txt"), "old");
  WriteFile(folder / "a.txt", std::string("new\0text", 8));
  EXPECT_EQ(ReadFile(folder / "a.txt"), std::string("new\0text", 8));
  EXPECT_EQ(folder.Names(), "a.txt");
}

TEST(FilesTest, FailuresNameTheFile) {
  TestFolder folder;
  for (auto step : {+[](const std::filesystem::path& path) { ReadFile(path); },
                    +[](const std::filesystem::path& path) { WriteFile(path, "x"); }}) {
    try {
      step(folder / "missing" / "a.txt");
      ADD_FAILURE() << "no error";
    } catch (const std::exception& e) {
      EXPECT_THAT(e.what(), testing::HasSubstr("missing/a.txt"));
    }
  }
  EXPECT_THROW(ReadFile(folder / "."), std::exception);
}

TEST(FilesTest, AFullDiskLeavesTheOldFile) {
  TestFolder folder;
  WriteFile(folder / "a", "old");
  auto before = std::signal(SIGXFSZ, SIG_IGN);
  rlimit usual, small;
  getrlimit(RLIMIT_FSIZE, &usual);
  small = {1000, usual.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  EXPECT_THROW(WriteFile(folder / "a", std::string(2000, 'x')), std::filesystem::filesystem_error);
  setrlimit(RLIMIT_FSIZE, &usual);
  std::signal(SIGXFSZ, before);
  EXPECT_EQ(ReadFile(folder / "a"), "old");
  EXPECT_EQ(folder.Names(), "a");
}

TEST(FilesTest, NamesFromOutsideStayInTheirFolder) {
  EXPECT_EQ(PathInside("/data", "35/f1/area.ab"), "/data/35/f1/area.ab");
  EXPECT_EQ(PathInside("/data", "a/../b"), "/data/b");
  for (std::string name : {"", ".", "..", "../x", "a/../../x", "/etc/passwd", "a/..", "./../x"})
    EXPECT_THROW(PathInside("/data", name), std::invalid_argument) << name;
}

TEST(PreferencesTest, TextsSurviveARestart) {
  TestFolder folder;
  auto file = folder / "new" / "preferences.json";
  {
    Preferences store(file);
    store.Set("/data/UserData/A.json", "甲");
    store.Set("b", "1");
    store.Set("b", "2");
    store.Set("gone", "x");
    store.Delete("gone");
  }
  Preferences store(file);
  EXPECT_EQ(store.Get("/data/UserData/A.json"), "甲");
  EXPECT_EQ(store.Get("b"), "2");
  EXPECT_FALSE(store.Has("gone"));
  EXPECT_EQ(store.Get("gone"), "");
  store.Clear();
  EXPECT_FALSE(Preferences(file).Has("b"));
}

TEST(PreferencesTest, ADamagedFileIsAnEmptyStore) {
  TestFolder folder;
  for (std::string content : {"", "{\"a\":\"1\"", "[1]", "{\"a\":\"1\",\"b\":7}", "\xFF\xFE\x00"}) {
    WriteFile(folder / "p.json", content);
    int errors = ErrorsLogged();
    Preferences store(folder / "p.json");
    EXPECT_EQ(ErrorsLogged(), errors + 1) << content;
    EXPECT_FALSE(store.Has("a"));
    store.Set("a", "2");
    EXPECT_EQ(Preferences(folder / "p.json").Get("a"), "2");
  }
}

}  // namespace
}  // namespace citywalk
