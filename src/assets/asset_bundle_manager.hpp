#pragma once
#include <map>

#include "host/data/bundle.hpp"
#include "host/drawing/picture.hpp"
#include "host/layout/layout.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

struct LoadedAssetBundle {
  std::shared_ptr<const Bundle> AssetBundle;
  std::unique_ptr<Layouts> Layouts;  // made when first asked for
  int ReferencedCount = 1;
};

// Every open asset bundle by name: the built-in ones, opened when first asked for, together with those that
// they use, and the areas', which the download registers. They lie on the phone's own disk, so nobody has to
// wait for one.
//
// A bundle that can't be opened is logged and gives nothing; the next request tries again.
class AssetBundleManager : public Component {
 public:
  // On the stage from its first use on, since the very first scene comes out of a bundle.
  static AssetBundleManager& GetInstance();

  // The built-in set
  void SetSourceAssetBundleURL(std::string absolutePath);
  bool Initialize();  // reads the manifest: which bundle uses which others

  // Bundles. Each load counts as a reference; the last one released closes the bundle.
  LoadedAssetBundle* LoadAssetBundle(const std::string& assetBundleName);
  LoadedAssetBundle* GetLoadedAssetBundle(const std::string& assetBundleName);  // null unless it is open
  void UnloadAssetBundle(const std::string& assetBundleName, bool force = false);
  // "ui.small" and "ui.large" are variants of "ui". Whoever asks for any of them gets the active one that
  // stands first here, or else the manifest's first.
  std::vector<std::string> m_ActiveVariants;
  std::string RemapVariantName(const std::string& assetBundleName) const;
  void AddOtherAssetAsync(const std::string& assetBundleName, std::shared_ptr<const Bundle> assetBundle);
  bool ExistAssetAsync(const std::string& assetBundleName) const { return loaded_.contains(assetBundleName); }

  // Their assets
  std::optional<std::string> LoadAsset(const std::string& assetBundleName, AssetKind kind,
                                       const std::string& assetName);
  std::unique_ptr<Node> LoadLayout(const std::string& assetBundleName, const std::string& assetName);
  // A scene, beside the open ones or in their place. False when there is none.
  bool LoadLevelAsync(const std::string& assetBundleName, const std::string& levelName, bool isAdditive);
  // The pieces that a picture is cut into, or all pictures of the bundle when no name is given
  std::vector<SharedPicture> LoadSprites(const std::string& assetBundleName, const std::string& assetName);

  void OnCreate() override;
  void OnDestroy() override;

 private:
  LoadedAssetBundle* open(const std::string& name);
  std::optional<std::string> picture(const std::string& name);

  std::filesystem::path source_;
  std::map<std::string, LoadedAssetBundle> loaded_;
  // The manifest: which bundle uses which others, and those that are variants, in its order
  std::map<std::string, std::vector<std::string>> uses_;
  std::vector<std::string> variants_;
  bool initialized_ = false;
};

}  // namespace citywalk
