#pragma once
#include "assets/asset_bundle_manager.hpp"
#include "framework/kernel/service_manager.hpp"
#include "host/base/event.hpp"
#include "host/drawing/material.hpp"
#include "host/media/media.hpp"
#include "host/space/mesh_renderer.hpp"

namespace citywalk {

// Hands out by name what was delivered with the app, and what the areas' bundles hold. What doesn't exist is
// none, with a line in the log.
class ResourceService : public ServiceBase {
 public:
  inline static Ref<ResourceService> Instance;

  // Layouts: new nodes on the stage, inactive until their place is found
  Task<Ref<Node>> LoadGuiAsync(std::string guiName);
  Task<Ref<Node>> LoadModelAsync(std::string modelName);
  Task<Ref<Node>> LoadEffectAsync(std::string effectName);
  Task<Ref<Node>> LoadObjectAsync(std::string assetBundleName, std::string objectName);
  Task<std::shared_ptr<Node>> LoadTemplateAsync(std::string guiName);  // to be copied
  static void LoadScene(const std::string& sceneName, Callback<> finishCallback = {});

  // Bodies
  Task<SharedMesh> LoadMeshAsync(std::string meshName);
  Task<Ref<MeshRenderer>> LoadRendererAsync(std::string rendererName);  // on a new node, inactive too

  // Pictures, sounds and texts
  Task<SharedPicture> LoadTexture2DAsync(std::string spriteName);
  Task<std::vector<SharedPicture>> LoadUIAtlasAsync(std::string spriteName);
  Task<std::vector<SharedPicture>> LoadAssetSpritesAsync(std::string assetBundleName, std::string spriteName);
  Task<SharedMedia> LoadAudioClipAsync(std::string audioName);
  Task<std::shared_ptr<Material>> LoadMaterialAsync(std::string materialName);
  Task<std::shared_ptr<Material>> LoadShaderAsync(std::string shaderName);  // with its first numbers
  Task<std::string> LoadTxt(std::string url);
  Task<std::string> LoadTextAsset(std::string url);  // of the bundle "hotfix"

  // Videos
  static std::string GetVideoUrl(const std::string& videoName);       // on the resource server
  static std::string GetInnerVideoUrl(const std::string& videoName);  // delivered with the app

  // The same with a callback. It isn't called when a new node can't be made or a text is missing.
  using Sprites = std::vector<SharedPicture>;
  void LoadGui(std::string guiName, Callback<Ref<Node>> callback);
  void LoadModel(std::string modelName, Callback<Ref<Node>> callback);
  void LoadEffect(std::string effectName, Callback<Ref<Node>> callback);
  void LoadObjectAndInstantiate(std::string assetBundleName, std::string objectName,
                                Callback<Ref<Node>> callback);
  void LoadObject(const std::string& assetBundleName, const std::string& objectName,
                  Callback<std::shared_ptr<Node>> callback);
  void LoadTemplate(std::string guiName, Callback<std::shared_ptr<Node>> callback);
  void LoadMesh(std::string meshName, Callback<SharedMesh> callback);
  void LoadRenderer(std::string rendererName, Callback<Ref<MeshRenderer>> callback);
  void LoadTexture2D(std::string spriteName, Callback<SharedPicture> callback);
  void LoadUIAtlas(std::string assetName, Callback<Sprites> callback);
  void LoadAssetSprites(std::string assetBundleName, std::string spriteName, Callback<Sprites> callback);
  // Hands the name and the number back too, by which the caller knows a late answer
  void LoadAssetSprites(std::string assetBundleName, std::string spriteName, std::string assetLoadName,
                        int packCount, Callback<Sprites, std::string, int> callback);
  void LoadAudioClip(std::string audioName, Callback<SharedMedia> callback);
  void LoadMaterial(std::string materialName, Callback<std::shared_ptr<Material>> callback);
  void LoadShader(std::string shaderName, Callback<std::shared_ptr<Material>> callback);
  void LoadTxt(const std::string& url, Callback<std::string> callback);
  void LoadTextAsset(const std::string& url, Callback<std::string> callback);

  // The built-in bundles
  static bool Initialize();
  void UnLoadAssets(const std::string& assetBundleName, Callback<> callback = {});

  void Setup() override;
  void OnDestroy() override;

 private:
  static void handOverText(const char* assetBundleName, const std::string& name,
                           const Callback<std::string>& callback);
  static Task<std::string> loadText(std::string assetBundleName, std::string name);
  static std::shared_ptr<Material> material(const std::string& bundle, const std::string& name);
  static AssetBundleManager& Bundles() { return AssetBundleManager::GetInstance(); }
};

}  // namespace citywalk
