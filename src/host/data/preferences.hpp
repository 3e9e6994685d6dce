#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace citywalk {

// The device's store of texts by key, kept in one file. Every change is written at once; a damaged file
// counts as an empty one.
class Preferences {
 public:
  explicit Preferences(std::filesystem::path file);

  std::string Get(std::string_view key) const;  // empty when there is none
  bool Has(std::string_view key) const { return texts_.contains(key); }
  std::vector<std::string> Keys() const;
  void Set(std::string_view key, std::string_view text);
  void Delete(std::string_view key);
  void Clear();

 private:
  void read();
  void write() const;

  std::filesystem::path file_;
  std::map<std::string, std::string, std::less<>> texts_;
};

}  // namespace citywalk
