#include "app/map/asset_bundle_load_ctrl.hpp"

#include "assets/asset_bundle_manager.hpp"
#include "framework/bus_names.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
HOST_COMPONENT(AssetBundleLoadCtrl);

AnyValue AssetBundleLoadCtrl::ExecuteCommand(const std::string& command, const Args&) {
  if (command == CmdName::InitAssetBundle) initAssetBundle();
  if (command == CmdName::DownloadPatch) PostNotification(NotificationName::InitFixPatchFinished);
  return {};
}

// Told also when the manifest can't be read: what needs a bundle then says so itself.
void AssetBundleLoadCtrl::initAssetBundle() {
  auto& bundles = AssetBundleManager::GetInstance();
  bundles.SetSourceAssetBundleURL(UrlHelper::GetStreamingAssetsPath() + "AssetBundles/");
  bundles.Initialize();
  PostNotification(NotificationName::InitAssetBundlesFinished);
  for (const char* name : {"gui", "scene", "audio"}) bundles.LoadAssetBundle(name);
}

}  // namespace citywalk
