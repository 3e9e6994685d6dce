/*
 * Turns names into nodes, sounds, materials and texts by reading them from the bundles of
 * AssetBundleManager. Loads of new nodes meet in LoadObjectAsync, which puts a layout on the
 * stage; the methods around it choose the bundle. Although the loads return tasks, the bundle
 * reads in them are plain calls. A missing layout gives null and a missing text an empty string,
 * so callers test what they get.
 */
#include "assets/resource_service.hpp"

#include "framework/developer/debugger.hpp"
#include "framework/utils/utils.hpp"
#include "host/base/log.hpp"
#include "host/host.hpp"
#include "net/files/platform_path.hpp"
#include "net/tables/table_parser.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
HOST_COMPONENT(ResourceService);

void ResourceService::Setup() {
  // The function captures this and may only be called while the service lives, which is why
  // OnDestroy takes it back.
  TableParser::LoadTxt = [this](const std::string& name, Callback<std::string> callback) {
    LoadTxt(name, std::move(callback));
  };
}

bool ResourceService::Initialize() {
  // The address is set first, so that Initialize already finds it.
  Bundles().SetSourceAssetBundleURL(UrlHelper::GetStreamingAssetsPath() + Utility::AssetBundlesOutputPath);
  return Bundles().Initialize();
}

void ResourceService::UnLoadAssets(const std::string& assetBundleName, Callback<> callback) {
  Bundles().UnloadAssetBundle(assetBundleName);
  callback();
}

void ResourceService::OnDestroy() { TableParser::LoadTxt = nullptr; }

Task<Ref<Node>> ResourceService::LoadObjectAsync(std::string assetBundleName, std::string objectName) {
  auto made = Bundles().LoadLayout(assetBundleName, objectName);
  if (!made) co_return nullptr;
  // Switched off before it joins the stage, so that it doesn't show at the root before the caller
  // has given it a parent.
  made->SetActive(false);
  co_return host().Root.Add(std::move(made));
}

Task<Ref<Node>> ResourceService::LoadGuiAsync(std::string guiName) {
  Ref<Node> made = co_await LoadObjectAsync("gui", guiName);
  if (!made) LogError("LoadGuiAsync报错：{}", guiName);
  co_return made;
}
Task<Ref<Node>> ResourceService::LoadModelAsync(std::string modelName) {
  // The task is passed on without waiting here. That works because LoadObjectAsync takes its
  // strings by value and so needs nothing of this call.
  return LoadObjectAsync("fx", std::move(modelName));
}
Task<Ref<Node>> ResourceService::LoadEffectAsync(std::string effectName) {
  return LoadObjectAsync("effect", std::move(effectName));
}

// Gives the layout itself, which stays off the stage, where LoadObjectAsync would move it under
// the root.
Task<std::shared_ptr<Node>> ResourceService::LoadTemplateAsync(std::string guiName) {
  co_return Bundles().LoadLayout("gui", guiName);
}

void ResourceService::LoadScene(const std::string& sceneName, Callback<> finishCallback) {
  Bundles().LoadLevelAsync("scene", sceneName, false);
  Utils::ResourcesUnloadUnusedAssets();
  // Called from here, before LoadScene returns.
  finishCallback();
}

Task<SharedPicture> ResourceService::LoadTexture2DAsync(std::string spriteName) {
  co_return PictureNamed(spriteName);
}

Task<std::vector<SharedPicture>> ResourceService::LoadUIAtlasAsync(std::string spriteName) {
  Debugger::Log("加载图集{}", spriteName);
  auto sprites = co_await LoadAssetSpritesAsync("uiatlas", spriteName);
  if (sprites.empty()) Debugger::Log("找不到uiatlas, name = {}", spriteName);
  co_return sprites;
}

Task<std::vector<SharedPicture>> ResourceService::LoadAssetSpritesAsync(std::string assetBundleName,
                                                                        std::string spriteName) {
  co_return Bundles().LoadSprites(assetBundleName, spriteName);
}

Task<SharedMedia> ResourceService::LoadAudioClipAsync(std::string audioName) {
  SharedMedia clip;
  auto bytes = Bundles().LoadAsset("audio", AssetKind::Sound, audioName);
  // The assignment stands inside the guarded call, so a read that throws leaves clip null, just as
  // a missing sound does.
  if (bytes) Guard(audioName.c_str(), [&] { clip = Media::Read(audioName, std::move(*bytes)); });
  co_return clip;
}

std::shared_ptr<Material> ResourceService::material(const std::string& bundle, const std::string& name) {
  std::shared_ptr<Material> material;
  auto text = Bundles().LoadAsset(bundle, AssetKind::Text, name);
  // Only a text that exists but can't be read is logged here. A missing one leaves the material
  // null without a line from this method.
  if (text && !ReadText(*text, material)) LogError("{} {} can't be read", bundle, name);
  return material;
}

Task<std::shared_ptr<Material>> ResourceService::LoadMaterialAsync(std::string materialName) {
  co_return material("material", materialName);
}
Task<std::shared_ptr<Material>> ResourceService::LoadShaderAsync(std::string shaderName) {
  co_return material("shader", shaderName);
}

Task<SharedMesh> ResourceService::LoadMeshAsync(std::string meshName) { co_return MeshNamed(meshName); }

Task<Ref<MeshRenderer>> ResourceService::LoadRendererAsync(std::string rendererName) {
  Ref<Node> made = co_await LoadObjectAsync("renderer", std::move(rendererName));
  co_return made ? made->Get<MeshRenderer>() : nullptr;
}

Task<std::string> ResourceService::loadText(std::string assetBundleName, std::string name) {
  auto text = Bundles().LoadAsset(assetBundleName, AssetKind::Text, name);
  if (!text) LogError("there is no text {}", name);
  // To the caller a missing text looks like an empty one. The callback versions tell them apart,
  // as they don't call back for a missing one.
  co_return text.value_or("");
}
Task<std::string> ResourceService::LoadTxt(std::string url) { return loadText("txt", std::move(url)); }
Task<std::string> ResourceService::LoadTextAsset(std::string url) {
  return loadText("hotfix", std::move(url));
}

std::string ResourceService::GetVideoUrl(const std::string& videoName) {
  // Nothing is put between the parts, so the base address must end with its own slash: "a.mp4"
  // adds "Videos/a.mp4" to it.
  return UrlHelper::GetResourceSeverUrl() + "Videos/" + videoName;
}
std::string ResourceService::GetInnerVideoUrl(const std::string& videoName) {
  return UrlHelper::GetStreamingAssetsPath() + "InnerVideos/" + videoName;
}

}  // namespace citywalk
