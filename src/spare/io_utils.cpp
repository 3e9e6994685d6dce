#include "spare/io_utils.hpp"

#include <utf8/cpp17.h>

#include <pugixml.hpp>
#include <sstream>

#include "host/base/files.hpp"

namespace citywalk {
namespace fs = std::filesystem;
using namespace std::string_view_literals;
namespace {

// What a text file may begin with to tell its encoding. The longer marks first: one begins with another.
struct ByteOrderMark {
  std::string_view Mark;
  size_t UnitSize;
  bool BigEnd;
};
constexpr ByteOrderMark kMarks[] = {{"\xFF\xFE\0\0"sv, 4, false},
                                    {"\0\0\xFE\xFF"sv, 4, true},
                                    {"\xEF\xBB\xBF"sv, 1, false},
                                    {"\xFF\xFE"sv, 2, false},
                                    {"\xFE\xFF"sv, 2, true}};

template <class Unit>
std::basic_string<Unit> Units(std::string_view bytes, bool big_end) {
  std::basic_string<Unit> units;
  for (; bytes.size() >= sizeof(Unit); bytes.remove_prefix(sizeof(Unit))) {
    Unit unit = 0;
    for (size_t i = 0; i < sizeof(Unit); ++i)
      unit = static_cast<Unit>(unit << 8 |
                               static_cast<unsigned char>(bytes[big_end ? i : sizeof(Unit) - 1 - i]));
    units += unit;
  }
  return units;
}

void CopyEntry(const fs::directory_entry& entry, const fs::path& destination) {
  fs::path copy = destination / entry.path().filename();
  if (entry.is_directory())
    IOUtils::CopyDirectory(entry.path(), copy);
  else
    fs::copy_file(entry.path(), copy);
}

}  // namespace

std::string IOUtils::ReadTxt(const Path& fileName) {
  std::string content = ReadFile(fileName);
  for (auto& [mark, unit_size, big_end] : kMarks) {
    if (!content.starts_with(mark)) continue;
    auto text = std::string_view(content).substr(mark.size());
    if (unit_size == 2) return utf8::utf16to8(Units<char16_t>(text, big_end));
    if (unit_size == 4) return utf8::utf32to8(Units<char32_t>(text, big_end));
    return std::string(text);
  }
  return content;
}

void IOUtils::SaveTxt(const Path& fileName, std::string_view content) { WriteFile(fileName, content); }

void IOUtils::SaveXml(const Path& fileName, const pugi::xml_document& xmlDocument) {
  std::ostringstream written;
  xmlDocument.save(written, "\t", pugi::format_default, pugi::encoding_utf8);
  std::string text;
  for (char c : std::move(written).str()) {
    if (c == '\n' && text.ends_with('\r')) text.pop_back();
    text += c;
  }
  std::replace(text.begin(), text.end(), '\r', '\n');
  CreateDirectory(fileName.parent_path());
  WriteFile(fileName, text);
}

void IOUtils::CreateDirectory(const Path& sourcePath) {
  if (!sourcePath.empty()) fs::create_directories(sourcePath);
}

void IOUtils::DeleteFileOrDirectory(const Path& sourcePath) { fs::remove_all(sourcePath); }

void IOUtils::ClearDirectory(const Path& sourcePath) {
  if (!fs::is_directory(sourcePath)) return;
  std::vector<fs::directory_entry> entries(fs::directory_iterator(sourcePath), fs::directory_iterator{});
  std::partition(entries.begin(), entries.end(), [](auto& entry) { return !entry.is_directory(); });
  for (auto& entry : entries) fs::remove(entry);
}

void IOUtils::CopyDirectory(const Path& sourcePath, const Path& destinationPath) {
  CreateDirectory(destinationPath);
  for (auto& entry : fs::directory_iterator(sourcePath)) CopyEntry(entry, destinationPath);
}

void IOUtils::CopyDirectory(const Path& sourcePath, const Path& destinationPath,
                            const std::vector<std::string>& ignores) {
  if (!fs::is_directory(sourcePath)) return;
  CreateDirectory(destinationPath);
  for (auto& entry : fs::directory_iterator(sourcePath)) {
    auto ignored = [&](auto& text) { return entry.path().native().find(text) != std::string::npos; };
    if (std::none_of(ignores.begin(), ignores.end(), ignored)) CopyEntry(entry, destinationPath);
  }
}

void IOUtils::CopyInnerDirectory(const Path& source, const Path& target) {
  fs::path copy = target;
  copy += ".unfinished";
  fs::remove_all(copy);
  fs::create_directories(copy);
  for (auto& entry : fs::directory_iterator(source))
    if (entry.is_regular_file()) fs::copy_file(entry.path(), copy / entry.path().filename());
  fs::remove_all(target);
  fs::rename(copy, target);
}

std::vector<std::string> IOUtils::GetChildFolders(const Path& text) {
  std::vector<std::string> folders;
  for (auto& folder : GetChildFolderInfos(text, -1)) folders.push_back(folder.path().string());
  return folders;
}

std::vector<fs::directory_entry> IOUtils::GetChildFolderInfos(const Path& text, int filter) {
  bool only_one = filter != -1 && OneMap != -1;
  std::vector<fs::directory_entry> folders;
  for (auto& entry : fs::directory_iterator(text))
    if (entry.is_directory() && (!only_one || entry.path().filename() == std::to_string(OneMap)))
      folders.push_back(entry);
  return folders;
}

}  // namespace citywalk
