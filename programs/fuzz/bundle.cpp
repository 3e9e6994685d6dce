#include "host/data/bundle.hpp"

using namespace citywalk;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  try {
    auto bundle = Bundle::Read(std::string(reinterpret_cast<const char*>(data), size), "fuzzed");
    for (AssetKind kind : {AssetKind::Picture, AssetKind::Sound, AssetKind::Video, AssetKind::Text,
                           AssetKind::Xml, AssetKind::Mesh})
      for (auto& name : bundle->Names(kind)) try {
          bundle->Load(kind, name);
        } catch (const BundleError&) {
        }
  } catch (const BundleError&) {
  }
  return 0;
}
