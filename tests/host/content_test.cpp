#include <filesystem>
#include <fstream>

#include "fixture.hpp"
#include "host/layout.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;

// Every layout and scene of the app, without opening it.
TEST_F(HostTest, EveryLayoutLoadsWithoutAMistake) {
  std::map<std::string, fs::path> files;
  const fs::path content = fs::path(TEST_DATA) / "../../content";
  for (const char* folder : {"gui", "scene"})
    if (fs::exists(content / folder))
      for (auto& file : fs::recursive_directory_iterator(content / folder))
        if (file.path().extension() == ".xml") files[file.path().stem()] = file;
  files["style"] = content / "style.xml";

  std::string mistakes;
  Object listener;
  LogWritten().Add({&listener, [&](const LogLine& line) { mistakes += line.Message + "\n"; }});
  Layouts layouts([&](const std::string& name) -> std::optional<std::string> {
    auto file = files.find(name);
    if (file == files.end()) return {};
    std::ifstream stream(file->second);
    return std::string(std::istreambuf_iterator<char>(stream), {});
  });
  for (auto& [name, file] : files)
    if (name != "style") EXPECT_TRUE(layouts.Load(name)) << file;
  EXPECT_EQ(mistakes, "");
}

}  // namespace
}  // namespace citywalk
