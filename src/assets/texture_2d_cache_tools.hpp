#pragma once
#include "framework/kernel/texture_cached_item.hpp"
#include "host/drawing/image.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// How screens share pictures of the resource server: each keeps a list of the names that it shows, which are
// released with the list, or when the screen closes. In a row that can be filled anew:
//
//   cachedTextures_.Show(filling, place.image, picture, 426);
class Texture2DCacheTools {
 public:
  struct Names : std::vector<std::string> {
    Names() = default;
    Names(const Names&) = delete;
    Names& operator=(const Names&) = delete;
    ~Names() { CleanTexture(*this); }
    // One picture in place of all that the list had, as DrawImage does it.
    Task<> Show(Scope& showing, std::string imgPath, Ref<Image> img, int width = 0, int height = 0) {
      CleanTexture(*this);
      return DrawImage(showing, std::move(imgPath), img, *this, width, height);
    }
  };

  // Shows a picture once it has arrived, at once if a screen has it; until then, or without a path, what the
  // layout has. The server scales it to a width, to a height (width 0) or to exactly both.
  static Task<> DrawImage(Scope& showing, std::string imgPath, Ref<Image> img,
                          std::vector<std::string>& cachedTextures, int width = 0, int height = 0);

  // The picture alone, for whoever shows it later
  static Task<SharedPicture> Load(std::string imgPath, std::vector<std::string>& cachedTextures,
                                  int width = 0, int height = 0);

  // The same by hand: before the load, and again with what came of it
  static void CachedInT2Ds(std::vector<std::string>& cachedTextures, const std::string& img,
                           const SharedPicture& t = nullptr);
  // Releases all, which stay for so long
  static void CleanTexture(std::vector<std::string>& cachedTextures, float seconds = 0);

  // Names that are never released: the map tells.
  inline static std::function<bool(const std::string& img)> Kept = [](auto&) { return false; };
};

}  // namespace citywalk
