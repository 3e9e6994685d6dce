#include "app/map/levels/map_texture_load.hpp"

#include "assets/asset_bundle_manager.hpp"
#include "host/base/log.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
HOST_COMPONENT(MapTextureLoad);

void MapTextureLoad::SetData(const MapDto& level, const std::string& assetBundleName) {
  for (Tile& tile : tiles_) tile.Image->node().Destroy();
  tiles_.clear();
  node().SetSize({level.pixel_width, level.pixel_height});
  if (level.interval_width <= 0 || level.pixel_width <= 0) return;

  // The tiles of a large level come in several bundles, which go on counting.
  if (!level.is_mutipack && level.mutipack_num <= 1) {
    add(level, assetBundleName, level.map_name);
    return;
  }
  if (level.mutipack_num < 1) LogError("图层数量配置错误");
  for (int pack = 1; pack <= level.mutipack_num; ++pack)
    if (!add(level, assetBundleName, fmt::format("{}-{}", level.map_name, pack))) return;
}

bool MapTextureLoad::add(const MapDto& level, const std::string& assetBundleName,
                         const std::string& picture) {
  auto& bundles = AssetBundleManager::GetInstance();
  std::string name = assetBundleName + "_" + picture;
  auto* loaded = bundles.LoadAssetBundle(name);
  if (!loaded) return false;
  std::shared_ptr<const Bundle> pack = loaded->AssetBundle;
  bundles.UnloadAssetBundle(name);

  glm::vec2 size{level.interval_width, level.interval_height};
  constexpr float kMostColumns = 1e6;
  int columns = static_cast<int>(std::min(std::ceil(level.pixel_width / size.x), kMostColumns));
  for (auto& piece : pack->Pieces(picture)) {
    auto i = static_cast<int>(tiles_.size());
    glm::vec2 upper_left{-level.pixel_width / 2 + size.x * float(i % columns),
                         level.pixel_height / 2 - size.y * float(i / columns)};
    Node& made = node().Add(Copy(*ImageItem));
    made.SetName(std::to_string(i + 1));
    made.SetSize(size);
    made.SetAnchoredPosition(upper_left + glm::vec2(size.x, -size.y) * 0.5f);
    tiles_.push_back({pack, piece, {upper_left - glm::vec2(0, size.y), size}, made.Get<RawImage>()});
  }
  return true;
}

// Tiles come packed; the workers decode them when they are drawn. A damaged one is tried again once the map
// has moved.
void MapTextureLoad::RefleshTexture(const Rect& seen) {
  for (Tile& tile : tiles_) {
    bool shown = tile.Area.Overlaps(seen);
    tile.Image->node().SetActive(shown);
    if (!shown) tile.Image->picture = nullptr;
    if (!shown || tile.Image->picture) continue;
    Guard(tile.Name.c_str(), [&] {
      tile.Image->picture = Picture::Packed(tile.Pack->Load(AssetKind::Picture, tile.Name).value());
      tile.Image->picture->Name = tile.Name;
    });
  }
}

}  // namespace citywalk
