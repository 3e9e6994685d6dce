#pragma once
#include "app/town/records/map_dto.hpp"
#include "host/data/bundle.hpp"
#include "host/drawing/raw_image.hpp"

namespace citywalk {

// Shows one level of the map on its node. Only the tiles near the visible part are in memory.
class MapTextureLoad : public Component {
 public:
  void SetData(const MapDto& level, const std::string& assetBundleName);
  void RefleshTexture(const Rect& seen);  // in pixels of the level
  void UnLoadAsset() { RefleshTexture({}); }

 private:
  bool add(const MapDto& level, const std::string& assetBundleName, const std::string& picture);

  struct Tile {
    std::shared_ptr<const Bundle> Pack;
    std::string Name;
    Rect Area;
    Ref<RawImage> Image;
  };

  Ref<Node> ImageItem;  // template of a tile
  FIELDS(MapTextureLoad, Component, ImageItem)
  std::vector<Tile> tiles_;
};

}  // namespace citywalk
