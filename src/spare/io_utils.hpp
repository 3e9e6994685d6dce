#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_document;
}

namespace citywalk {

// Texts, XML documents and folders. Failures throw.
class IOUtils {
 public:
  using Path = std::filesystem::path;

  static std::string ReadTxt(const Path& fileName);  // also UTF-16 and UTF-32 with their mark
  static void SaveTxt(const Path& fileName, std::string_view content);
  static void SaveXml(const Path& fileName, const pugi::xml_document& xmlDocument);

  static void CreateDirectory(const Path& sourcePath);
  static void DeleteFileOrDirectory(const Path& sourcePath);
  static void ClearDirectory(const Path& sourcePath);  // its files and empty folders

  static void CopyDirectory(const Path& sourcePath, const Path& destinationPath);
  // Leaves out the entries of the source whose path holds one of the texts; not those of its folders.
  static void CopyDirectory(const Path& sourcePath, const Path& destinationPath,
                            const std::vector<std::string>& ignores);
  // The files of the source, without its folders, replace whatever is at the target.
  static void CopyInnerDirectory(const Path& source, const Path& target);

  static std::vector<std::string> GetChildFolders(const Path& text);
  // With a filter and OneMap set, only the folder named OneMap.
  static std::vector<std::filesystem::directory_entry> GetChildFolderInfos(const Path& text, int filter);
  static inline int OneMap = -1;
};

}  // namespace citywalk
