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

// The patches that the server offers for what the app was delivered with, the oldest first.
struct Patch {
  std::string name;  // also the folder of its own index
  std::string des, time;
};
BOOST_DESCRIBE_STRUCT(Patch, (), (name, des, time))
struct Patches {
  citywalk::Patch patch;
};
BOOST_DESCRIBE_STRUCT(Patches, (), (patch))
struct PatchInfos {
  std::vector<Patches> patches;
};
BOOST_DESCRIBE_STRUCT(PatchInfos, (), (patches))

// Names of folders and indexes
struct ABConfigData {
  static constexpr const char* ROOT_PATH = "AssetBundles";
  static constexpr const char* MAP_PATH = "Maps";
  static constexpr const char* AB_INFOS = "AbInfos.json";
  static constexpr const char* AB_AREAINFOS = "AbCloudInfos.json";
  static constexpr const char* AB_PATCHINFOS = "PatchInfos.json";
  static constexpr const char* AB_CHANGEINFOS = "AbChangeInfos.json";
  static constexpr const char* AB_AREA_PREFIX = "area_";
};

}  // namespace citywalk
