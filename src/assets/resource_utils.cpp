/*
 * Gives screens short ways to pictures, materials and model nodes. Pictures of the server come
 * from AssetCacheService, everything else from ResourceService, and both must exist before a call.
 * The icon methods wait for the picture and let Show apply it; SetTemplate and SetAreaTemplate
 * return inactive nodes that the caller has to place.
 */
#include "assets/resource_utils.hpp"

#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/utils/engine_utils.hpp"
#include "host/base/log.hpp"

namespace citywalk {
namespace {

void Show(Image* image, SharedPicture texture) {
  if (!image || !texture) return;
  // Enabled only with a picture at hand, so a control that the layout switched off stays off when
  // the load gives nothing.
  image->SetEnabled(true);
  EngineUtils::ChangeImageSprite(image, std::move(texture));
}

}  // namespace

Task<Ref<Image>> ResourceUtils::ShowIcon(Ref<Image> image, std::string imageName) {
  // An empty name gives null, while a picture that wasn't found gives the unchanged image back.
  if (imageName.empty()) {
    LogError("{}加载不存在的图片", image ? image->node().Name() : "");
    co_return nullptr;
  }
  Show(image, co_await AssetCacheService::Instance->LoadTexture2DFromServer(imageName));
  co_return image;
}

Task<Ref<Image>> ResourceUtils::ShowABIcon(Ref<Image> image, std::string imageName) {
  Show(image, co_await ResourceService::Instance->LoadTexture2DAsync(imageName));
  co_return image;
}

Task<std::shared_ptr<Material>> ResourceUtils::GetGrayMaterialAsync() {
  return ResourceService::Instance->LoadMaterialAsync("UIGray");
}
Task<std::shared_ptr<Material>> ResourceUtils::GetDefaultMaterialAsync() {
  return ResourceService::Instance->LoadMaterialAsync("White");
}
Task<std::shared_ptr<Material>> ResourceUtils::GetGrayShaderAsync() {
  return ResourceService::Instance->LoadShaderAsync("DefaultGray");
}

Task<Ref<Node>> ResourceUtils::SetTemplate(std::string name) {
  return ResourceService::Instance->LoadModelAsync(std::move(name));
}
Task<Ref<Node>> ResourceUtils::SetAreaTemplate(std::string assetBundleName, std::string name) {
  return ResourceService::Instance->LoadObjectAsync(std::move(assetBundleName), std::move(name));
}

Task<> ResourceUtils::LoadObjectAsync(Scope& scope, std::string assetBundleName, std::string assetName,
                                      Ref<Node> parent, Nodes& dicts) {
  Ref<Node> made = co_await SetAreaTemplate(assetBundleName, assetName);
  if (!made) co_return;
  // Looked at after the load, since the parent can go in the meantime; the new node would then be
  // left at the root.
  if (!parent) co_return made->Destroy();
  made->SetParent(*parent);
  // dicts is a reference and must outlive the wait. A second load of the same assetName replaces
  // the entry but doesn't destroy the earlier node.
  dicts[assetName] = made;
}

}  // namespace citywalk
