/*
 * Offers the loads of ResourceService to callers that pass a callback. Most methods start the
 * matching task and give it to HandOver, which waits in the scope of the callback's owner, or the
 * host's if there is none, and then calls back. Templates and texts take a shorter way: they read
 * the bundle directly and call back before they return. Whether a failed load is reported depends
 * on the result type, since HandOver holds back only a null Ref<Node>.
 */
#include "assets/hand_over.hpp"
#include "assets/resource_service.hpp"

namespace citywalk {

// New nodes

void ResourceService::LoadGui(std::string guiName, Callback<Ref<Node>> callback) {
  // The name can be moved, because the task keeps its own copy for as long as it runs.
  HandOver(LoadGuiAsync(std::move(guiName)), std::move(callback));
}
void ResourceService::LoadModel(std::string modelName, Callback<Ref<Node>> callback) {
  HandOver(LoadModelAsync(std::move(modelName)), std::move(callback));
}
void ResourceService::LoadEffect(std::string effectName, Callback<Ref<Node>> callback) {
  HandOver(LoadEffectAsync(std::move(effectName)), std::move(callback));
}
void ResourceService::LoadObjectAndInstantiate(std::string assetBundleName, std::string objectName,
                                               Callback<Ref<Node>> callback) {
  HandOver(LoadObjectAsync(std::move(assetBundleName), std::move(objectName)), std::move(callback));
}

// Templates

void ResourceService::LoadObject(const std::string& assetBundleName, const std::string& objectName,
                                 Callback<std::shared_ptr<Node>> callback) {
  // The callback is called even when there is no such layout, and then gets null.
  callback(Bundles().LoadLayout(assetBundleName, objectName));
}
void ResourceService::LoadTemplate(std::string guiName, Callback<std::shared_ptr<Node>> callback) {
  LoadObject("gui", guiName, std::move(callback));
}

// Bodies

void ResourceService::LoadMesh(std::string meshName, Callback<SharedMesh> callback) {
  HandOver(LoadMeshAsync(std::move(meshName)), std::move(callback));
}
void ResourceService::LoadRenderer(std::string rendererName, Callback<Ref<MeshRenderer>> callback) {
  // The result is a Ref<MeshRenderer>, not a Ref<Node>, so HandOver passes on a null as well, and
  // the callback has to check for it.
  HandOver(LoadRendererAsync(std::move(rendererName)), std::move(callback));
}

// Pictures and sounds

void ResourceService::LoadTexture2D(std::string spriteName, Callback<SharedPicture> callback) {
  HandOver(LoadTexture2DAsync(std::move(spriteName)), std::move(callback));
}
void ResourceService::LoadUIAtlas(std::string assetName, Callback<Sprites> callback) {
  // An atlas that isn't found arrives as an empty list; the callback is still called.
  HandOver(LoadUIAtlasAsync(std::move(assetName)), std::move(callback));
}
void ResourceService::LoadAssetSprites(std::string assetBundleName, std::string spriteName,
                                       Callback<Sprites> callback) {
  HandOver(LoadAssetSpritesAsync(std::move(assetBundleName), std::move(spriteName)), std::move(callback));
}
void ResourceService::LoadAssetSprites(std::string assetBundleName, std::string spriteName,
                                       std::string assetLoadName, int packCount,
                                       Callback<Sprites, std::string, int> callback) {
  // The name and the number are copied into the function, because they are needed after this
  // method has returned. A caller that asked with packCount 3 gets 3 back and can drop the answer
  // if it has moved on to 4.
  LoadAssetSprites(std::move(assetBundleName), std::move(spriteName),
                   [=](Sprites sprites) { callback(std::move(sprites), assetLoadName, packCount); });
}
void ResourceService::LoadAudioClip(std::string audioName, Callback<SharedMedia> callback) {
  HandOver(LoadAudioClipAsync(std::move(audioName)), std::move(callback));
}
void ResourceService::LoadMaterial(std::string materialName, Callback<std::shared_ptr<Material>> callback) {
  // A material that is missing or can't be read comes as null.
  HandOver(LoadMaterialAsync(std::move(materialName)), std::move(callback));
}
void ResourceService::LoadShader(std::string shaderName, Callback<std::shared_ptr<Material>> callback) {
  HandOver(LoadShaderAsync(std::move(shaderName)), std::move(callback));
}

// Texts

void ResourceService::handOverText(const char* assetBundleName, const std::string& name,
                                   const Callback<std::string>& callback) {
  // A text that exists but is empty is handed over; a missing one ends here without a call. The
  // callback can be taken by reference because it is used before this returns.
  if (auto text = Bundles().LoadAsset(assetBundleName, AssetKind::Text, name)) callback(*text);
}
void ResourceService::LoadTxt(const std::string& url, Callback<std::string> callback) {
  // Setup gives this overload to TableParser, which therefore has its text before the call
  // returns.
  handOverText("txt", url, callback);
}
void ResourceService::LoadTextAsset(const std::string& url, Callback<std::string> callback) {
  handOverText("hotfix", url, callback);
}

}  // namespace citywalk
