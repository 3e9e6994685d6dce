#pragma once
#include "assets/texture_cached_item.hpp"
#include "host/image.hpp"
#include "host/task.hpp"

namespace citywalk {

// How screens share pictures of the resource server: each keeps a list of the names that it shows and
// releases them when it closes.
//
//   Texture2DCacheTools::DrawImage(filling, place.image, picture, CachedTextures);
class Texture2DCacheTools {
 public:
  using Names = std::vector<std::string>;

  // Shows a picture as soon as it has arrived. A row that is filled anew ends `showing`, so that no late
  // picture lands there.
  static Task<> DrawImage(Scope& showing, std::string imgPath, Ref<Image> img, Names& cachedTextures);

  // The same by hand: before the load, and again with what came of it
  static void CachedInT2Ds(Names& cachedTextures, const std::string& img, const SharedPicture& t = nullptr);
  static void CleanTexture(Names& cachedTextures, float seconds = 0);  // releases all; they stay for so long
  static void KeepTexture(const Names& cachedTextures);                // takes released ones back

  // Names that are never released. The app fills it at start.
  inline static std::function<bool(const std::string& img)> Kept = [](auto&) { return false; };
};

}  // namespace citywalk
