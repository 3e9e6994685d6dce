#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "host/base/log.hpp"

namespace citywalk {

// Where an asset's bytes come from is the app's affair.
using AssetSource = std::function<std::optional<std::string>(const std::string& name)>;

// Assets of one kind by name, shared by all who show them and gone with the last of them.
template <class T>
class NamedAssets {
 public:
  explicit NamedAssets(const char* kind) : kind_(kind) {}

  void SetSource(AssetSource source) {
    source_ = std::move(source);
    assets_.clear();
  }

  // Null, with a line in the log, when there is none or it can't be read.
  template <class Read>
  std::shared_ptr<T> Get(const std::string& name, Read read) {
    auto& known = assets_[name];
    if (auto asset = known.lock()) return asset;
    try {
      auto bytes = source_ ? source_(name) : std::nullopt;
      if (!bytes) throw std::runtime_error("there is none of this name");
      std::shared_ptr<T> asset = read(*bytes);
      asset->Name = name;
      known = asset;
      return asset;
    } catch (const std::exception& error) {
      LogError("{} {}: {}", kind_, name, error.what());
      return nullptr;
    }
  }

 private:
  const char* kind_;
  AssetSource source_;
  std::map<std::string, std::weak_ptr<T>> assets_;
};

}  // namespace citywalk
