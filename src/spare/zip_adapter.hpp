#pragma once
#include "host/base/files.hpp"

namespace citywalk {

// Zip archives of single files, and zlib streams. Failures throw.
class ZipAdapter {
 public:
  using Path = std::filesystem::path;
  static constexpr const char* Extension = "zip";

  static void CompressFile(const Path& filePath, const Path& zipFilePath);
  // The archive stands beside the file; its path is returned.
  static std::string CompressFile(const Path& filePath, bool deleteFile);

  // All files go straight into the folder, whatever folders the archive names; of two with one name the later
  // stays.
  static bool UncompressFile(const Path& zipFilePath, const Path& folderPath);
  static bool UncompressFile(const Path& zipFilePath);

  static Bytes CompressBytes(std::span<const std::uint8_t> input);
  static Bytes UncompressBytes(std::span<const std::uint8_t> input);
};

}  // namespace citywalk
