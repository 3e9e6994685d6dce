/*
 * Puts pictures of the server into controls and records which cached ones a screen uses. Load
 * enters the key in the screen's list and marks the shared item in Core before it asks the cache;
 * CleanTexture goes through that list and marks the items as released.
 */
#include "assets/texture_2d_cache_tools.hpp"

#include "assets/asset_cache_service.hpp"
#include "assets/texture_key.hpp"
#include "framework/kernel/core.hpp"
#include "framework/utils/engine_utils.hpp"

namespace citywalk {
using State = TextureCachedItem::State;

Task<> Texture2DCacheTools::DrawImage(Scope& showing, std::string imgPath, Ref<Image> img,
                                      std::vector<std::string>& cachedTextures, int width, int height) {
  if (!img) co_return;
  img->overridePicture = nullptr;
  img->node().Touch();
  if (!imgPath.empty())
    EngineUtils::ChangeImageSprite(img, co_await Load(std::move(imgPath), cachedTextures, width, height));
}

Task<SharedPicture> Texture2DCacheTools::Load(std::string imgPath, std::vector<std::string>& cachedTextures,
                                              int width, int height) {
  // Packs both sizes into one number: 426 by 240 gives 2400426, a width of 426 alone gives 426.
  // Widths must stay below 10,000 to keep the numbers apart. No size gives 0, which becomes -1, so
  // the key has no suffix.
  int size = width + 10'000 * height;
  int tag = size ? size : -1;
  CachedInT2Ds(cachedTextures, TextureKey(imgPath, tag));
  auto& cache = *AssetCacheService::Instance;
  return !height  ? cache.LoadTexture2DFromServer1(imgPath, width, tag)
         : !width ? cache.LoadTexture2DFromServer2(imgPath, height, tag)
                  : cache.LoadTexture2DFromServer5(imgPath, width, height, tag);
}

// On the list from the beginning, so that a screen which closes while it loads releases it too.
void Texture2DCacheTools::CachedInT2Ds(std::vector<std::string>& cachedTextures, const std::string& img,
                                       const SharedPicture& t) {
  if (Core::ReUseOldTexture) return;
  if (std::ranges::find(cachedTextures, img) == cachedTextures.end()) cachedTextures.push_back(img);
  // With the picture at hand only the list entry was needed.
  if (t) return;
  auto& item = Core::Instance->textureCachedItems[img];
  // A released item is taken back into use, without a new load state if its texture is still
  // there.
  if (item.state == State::Released) item.state = item.texture ? State::Loaded : State::Loading;
}

void Texture2DCacheTools::CleanTexture(std::vector<std::string>& cachedTextures, float seconds) {
  // Lists clean themselves when they are destroyed, which can be after Core has gone.
  if (cachedTextures.empty() || !Core::Instance) return;
  auto& items = Core::Instance->textureCachedItems;
  for (auto& img : cachedTextures)
    if (auto found = items.find(img); found != items.end() && !Kept(img)) {
      found->second.state = State::Released;
      found->second.time = seconds;
    }
  cachedTextures.clear();
}

}  // namespace citywalk
