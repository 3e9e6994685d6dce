#pragma once
#include <cstdlib>
#include <filesystem>
#include <set>
#include <string>

namespace citywalk {

// An empty folder that is gone after the test.
class TestFolder {
 public:
  TestFolder() {
    std::string pattern = (std::filesystem::temp_directory_path() / "citywalk-XXXXXX").string();
    path_ = mkdtemp(pattern.data());
  }
  ~TestFolder() { std::filesystem::remove_all(path_); }
  TestFolder(const TestFolder&) = delete;

  std::filesystem::path operator/(const std::filesystem::path& name) const { return path_ / name; }
  // All files and folders in it, sorted.
  std::string Names(const std::filesystem::path& below = "") const {
    std::set<std::string> names;
    for (auto& entry : std::filesystem::recursive_directory_iterator(path_ / below))
      names.insert(entry.path().lexically_relative(path_ / below).string());
    std::string all;
    for (auto& name : names) (all += all.empty() ? "" : " ") += name;
    return all;
  }

 private:
  std::filesystem::path path_;
};

}  // namespace citywalk
