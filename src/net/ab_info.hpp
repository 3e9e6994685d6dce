#pragma once
#include <boost/describe.hpp>
#include <cstdint>
#include <string>
#include <vector>

namespace citywalk {

// One bundle file of the asset index.
struct AbFileInfo {
  std::string FileName;  // may name sub-folders: join it with PathInside
  std::int64_t FileSize = 0;
  std::string MD5;
  std::string Url;
};
BOOST_DESCRIBE_STRUCT(AbFileInfo, (), (FileName, FileSize, MD5, Url))

// The asset index that the server offers for download.
struct AbInfo {
  std::string Name;
  std::string Version;
  std::int64_t TotalSize = 0;
  std::int64_t CreateTimestamp = 0;
  std::vector<AbFileInfo> AbFileInfos;
};
BOOST_DESCRIBE_STRUCT(AbInfo, (), (Name, Version, TotalSize, CreateTimestamp, AbFileInfos))

}  // namespace citywalk
