#include "assets/built_in.hpp"

#include "host/host.hpp"
#include "host/log.hpp"
#include "host/picture.hpp"

namespace citywalk {

BuiltIn::BuiltIn() : Layouts([this](const std::string& name) { return Load(AssetKind::Xml, name); }) {
  Instance = this;
  for (std::string name : {"gui", "scene", "ui", "uiatlas"})
    Guard(name.c_str(), [&] { bundles_[name] = Bundle::Open(host().AssetsFolder / "AssetBundles/Android" / name); });
  SetPictureSource([this](const std::string& name) { return Load(AssetKind::Picture, name); });
}

BuiltIn::~BuiltIn() {
  SetPictureSource(nullptr);
  Instance = nullptr;
}

std::optional<std::string> BuiltIn::Load(AssetKind kind, const std::string& name) const {
  for (auto& [_, bundle] : bundles_)
    if (auto asset = bundle->Load(kind, name)) return asset;
  return {};
}

}  // namespace citywalk
