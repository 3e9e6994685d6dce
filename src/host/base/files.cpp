#include "host/base/files.hpp"

#include <cerrno>
#include <fstream>
#include <system_error>

namespace citywalk {
namespace fs = std::filesystem;
namespace {

fs::filesystem_error Failure(const char* what, const fs::path& path) {
  return {what, path, std::error_code(errno ? errno : EIO, std::generic_category())};
}

}  // namespace

std::string ReadFile(const fs::path& path) {
  std::string content(fs::file_size(path), '\0');
  errno = 0;
  std::ifstream file(path, std::ios::binary);
  if (!file) throw Failure("can't open", path);
  file.read(content.data(), static_cast<std::streamsize>(content.size()));
  if (file.bad()) throw Failure("can't read", path);
  content.resize(static_cast<size_t>(file.gcount()));
  return content;
}

void WriteFile(const fs::path& path, std::string_view content) {
  NewFile file(path);
  file.Write(content);
  file.Finish();
}

NewFile::NewFile(fs::path path) : path_(std::move(path)), unfinished_(path_) {
  unfinished_ += ".unfinished";
  errno = 0;
  file_.open(unfinished_, std::ios::binary);
  if (!file_) throw Failure("can't write", path_);
}

NewFile::~NewFile() {
  std::error_code gone_already;
  fs::remove(unfinished_, gone_already);
}

void NewFile::Write(std::string_view content) {
  errno = 0;
  if (!file_.write(content.data(), static_cast<std::streamsize>(content.size())))
    throw Failure("can't write", path_);
}

void NewFile::Finish() {
  errno = 0;
  file_.close();
  if (!file_) throw Failure("can't write", path_);
  fs::rename(unfinished_, path_);
}

fs::path PathInside(const fs::path& folder, std::string_view name) {
  fs::path relative = fs::path(name).lexically_normal();
  if (relative.empty() || relative.is_absolute() || relative == "." || *relative.begin() == ".." ||
      name.find('\0') != name.npos)
    throw std::invalid_argument("file name leaves its folder: " + std::string(name));
  return folder / relative;
}

}  // namespace citywalk
