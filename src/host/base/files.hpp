#pragma once
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace citywalk {

using Bytes = std::vector<std::uint8_t>;

inline std::span<const std::uint8_t> AsBytes(std::string_view text) {
  return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}
inline std::string_view AsText(std::span<const std::uint8_t> bytes) {
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Whole files. What can't be read or written throws an error that names the file.
std::string ReadFile(const std::filesystem::path& path);
void WriteFile(const std::filesystem::path& path, std::string_view content);

// A file in the making. It takes the place of an older one only when finished, so that a crash, a full disk
// or an error on the way leaves that one as it was.
class NewFile {
 public:
  explicit NewFile(std::filesystem::path path);
  ~NewFile();
  void Write(std::string_view content);
  void Finish();

 private:
  std::filesystem::path path_, unfinished_;
  std::ofstream file_;
};

// The place of a file whose name comes from outside; throws when the name leaves the folder.
std::filesystem::path PathInside(const std::filesystem::path& folder, std::string_view name);

}  // namespace citywalk
