#include "assets/asset_bundle_manager.hpp"

#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/data/json.hpp"
#include "host/host.hpp"
#include "host/space/mesh.hpp"
#include "host/stage/scene.hpp"
#include "net/files/platform_path.hpp"

namespace citywalk {
HOST_COMPONENT(AssetBundleManager);

namespace {

struct ManifestBundle {
  std::string Name;
  std::vector<std::string> Dependencies;
};
BOOST_DESCRIBE_STRUCT(ManifestBundle, (), (Name, Dependencies))

struct AssetBundleManifest {
  std::vector<ManifestBundle> Bundles;
};
BOOST_DESCRIBE_STRUCT(AssetBundleManifest, (), (Bundles))

Ref<AssetBundleManager>& Only() {
  static Ref<AssetBundleManager> only;
  return only;
}

}  // namespace

AssetBundleManager& AssetBundleManager::GetInstance() {
  if (!Only()) Only() = &host().Root.Add("AssetBundleManager").Add<AssetBundleManager>();
  return *Only();
}

void AssetBundleManager::OnCreate() {
  SetSourceAssetBundleURL(host().AssetsFolder / Utility::AssetBundlesOutputPath);
  SetPictureSource([this](const std::string& name) { return picture(name); });
  SetMeshSource([this](const std::string& name) { return LoadAsset("mesh", AssetKind::Mesh, name); });
}

void AssetBundleManager::OnDestroy() {
  SetPictureSource(nullptr);
  SetMeshSource(nullptr);
}

void AssetBundleManager::SetSourceAssetBundleURL(std::string absolutePath) {
  source_ = std::filesystem::path(std::move(absolutePath)) / Utility::GetPlatformName();
}

bool AssetBundleManager::Initialize() {
  initialized_ = true;
  auto text = LoadAsset(Utility::GetPlatformName(), AssetKind::Text, "AssetBundleManifest");
  UnloadAssetBundle(Utility::GetPlatformName(), true);  // the next time another source may be set
  auto manifest = text ? FromJson<AssetBundleManifest>(*text) : std::nullopt;
  if (!manifest) {
    LogError("[AssetBundleManager] the manifest of the built-in bundles can't be read");
    return false;
  }
  uses_.clear();
  variants_.clear();
  for (auto& bundle : manifest->Bundles) {
    if (bundle.Name.find('.') != bundle.Name.npos) variants_.push_back(bundle.Name);
    uses_[bundle.Name] = std::move(bundle.Dependencies);
  }
  return true;
}

LoadedAssetBundle* AssetBundleManager::GetLoadedAssetBundle(const std::string& name) {
  auto found = loaded_.find(name);
  return found == loaded_.end() ? nullptr : &found->second;
}

LoadedAssetBundle* AssetBundleManager::open(const std::string& name) {
  if (auto* loaded = GetLoadedAssetBundle(name)) {
    ++loaded->ReferencedCount;
    return loaded;
  }
  try {
    auto bundle = Bundle::Open(PathInside(source_, name));
    return &loaded_.emplace(name, LoadedAssetBundle{.AssetBundle = std::move(bundle)}).first->second;
  } catch (const std::exception& error) {
    LogError("[AssetBundleManager] Failed downloading bundle {} from {}: {}", name, source_.string(),
             error.what());
    return nullptr;
  }
}

std::string AssetBundleManager::RemapVariantName(const std::string& assetBundleName) const {
  std::string base = assetBundleName.substr(0, assetBundleName.find('.')) + '.';
  std::vector<std::string> variants;
  for (auto& name : variants_)
    if (name.starts_with(base)) variants.push_back(name);
  auto rank = [&](const std::string& name) {
    return std::ranges::find(m_ActiveVariants, name.substr(base.size())) - m_ActiveVariants.begin();
  };
  auto best = std::ranges::min_element(variants, {}, rank);
  return best == variants.end() ? assetBundleName : *best;
}

LoadedAssetBundle* AssetBundleManager::LoadAssetBundle(const std::string& assetBundleName) {
  if (!initialized_) Initialize();
  std::string name = RemapVariantName(assetBundleName);
  bool first = !GetLoadedAssetBundle(name);
  auto* loaded = open(name);
  if (!loaded || !first) return loaded;
  for (auto& used : uses_[name]) LoadAssetBundle(used);
  return loaded;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& assetBundleName, bool force) {
  std::string name = RemapVariantName(assetBundleName);
  auto* loaded = GetLoadedAssetBundle(name);
  if (!loaded || (--loaded->ReferencedCount > 0 && !force)) return;
  loaded_.erase(name);
  for (auto& used : uses_[name]) UnloadAssetBundle(used);
}

void AssetBundleManager::AddOtherAssetAsync(const std::string& assetBundleName,
                                            std::shared_ptr<const Bundle> assetBundle) {
  loaded_.try_emplace(assetBundleName, LoadedAssetBundle{.AssetBundle = std::move(assetBundle)});
}

std::optional<std::string> AssetBundleManager::LoadAsset(const std::string& assetBundleName, AssetKind kind,
                                                         const std::string& assetName) {
  auto* loaded = LoadAssetBundle(assetBundleName);
  if (!loaded) return {};
  try {
    return loaded->AssetBundle->Load(kind, assetName);
  } catch (const BundleError& error) {
    LogError("[AssetBundleManager] {}", error.what());
    return {};
  }
}

// A layout may use the styles and templates of "gui" wherever it lies.
std::unique_ptr<Node> AssetBundleManager::LoadLayout(const std::string& assetBundleName,
                                                     const std::string& assetName) {
  auto* loaded = LoadAssetBundle(assetBundleName);
  if (!loaded) return nullptr;
  if (!loaded->Layouts)
    loaded->Layouts = std::make_unique<Layouts>([this, assetBundleName](const std::string& name) {
      auto own = LoadAsset(assetBundleName, AssetKind::Xml, name);
      return own || assetBundleName == "gui" ? own : LoadAsset("gui", AssetKind::Xml, name);
    });
  return loaded->Layouts->Load(assetName);
}

bool AssetBundleManager::LoadLevelAsync(const std::string& assetBundleName, const std::string& levelName,
                                        bool isAdditive) {
  auto scene = LoadLayout(assetBundleName, levelName);
  if (!scene) return false;
  OpenScene(std::move(scene), isAdditive);
  return true;
}

std::vector<SharedPicture> AssetBundleManager::LoadSprites(const std::string& assetBundleName,
                                                           const std::string& assetName) {
  auto* loaded = LoadAssetBundle(assetBundleName);
  std::vector<SharedPicture> sprites;
  if (!loaded) return sprites;
  auto& bundle = *loaded->AssetBundle;
  auto names = assetName.empty() ? bundle.Names(AssetKind::Picture) : bundle.Pieces(assetName);
  if (names.empty() && bundle.Has(AssetKind::Picture, assetName)) names = {assetName};
  for (auto& name : names)
    Guard(name.c_str(), [&] {
      sprites.push_back(Picture::Packed(*bundle.Load(AssetKind::Picture, name)));
      sprites.back()->Name = name;
    });
  return sprites;
}

// What the layouts call by its name alone.
std::optional<std::string> AssetBundleManager::picture(const std::string& name) {
  for (const char* bundle : {"ui", "uiatlas", "gui", "scene"})
    if (auto bytes = LoadAsset(bundle, AssetKind::Picture, name)) return bytes;
  return {};
}

}  // namespace citywalk
