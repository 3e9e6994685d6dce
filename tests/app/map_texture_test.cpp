#include "app/map/levels/map_texture_load.hpp"

#include "../framework/kernel_fixture.hpp"
#include "assets/asset_bundle_manager.hpp"
#include "host/layout/layout.hpp"

namespace citywalk {
namespace {

using MapTextureTest = KernelTest;

// The record comes from the server, which may not have measured the picture yet.
TEST_F(MapTextureTest, ALevelWithoutMeasuresShowsNoTiles) {
  StartKernel<>();
  AssetBundleManager::GetInstance().AddOtherAssetAsync(
      "area_35_1", Bundle::Open(PACKED_FILES "/server/assetBundles/SeAreaRelease/Android/35/area_35_1"));
  Layouts layouts([](const std::string& name) -> std::optional<std::string> {
    if (name == "style") return "<style/>";
    return R"(<MapTextureLoad ImageItem="Tile"><RawImage name="Tile" active="false"/></MapTextureLoad>)";
  });
  Node& ground = Stage.Root.Add(layouts.Load("Ground"));
  auto& map = *ground.Get<MapTextureLoad>();
  MapDto level{.map_name = "1", .pixel_width = 1500, .pixel_height = 2000};
  level.interval_width = level.interval_height = 500;
  map.SetData(level, "area_35");
  EXPECT_GT(ground.Children().size(), 1u);
  level.pixel_width = 0;
  map.SetData(level, "area_35");
  Frames();
  EXPECT_EQ(ground.Children().size(), 1u);
}

}  // namespace
}  // namespace citywalk
