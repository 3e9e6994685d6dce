#include "fixture.hpp"
#include "host/data/bundle.hpp"
#include "host/drawing/picture.hpp"
#include "host/layout/layout.hpp"
#include "host/space/mesh.hpp"

namespace citywalk {
namespace {

// Every layout and scene that ships with the app, without opening it: its components, fields, references and
// pictures are there.
TEST_F(HostTest, EveryLayoutLoadsWithoutAMistake) {
  std::map<std::string, std::shared_ptr<const Bundle>> bundles;
  for (std::string name : {"gui", "scene", "ui", "uiatlas", "mesh"})
    bundles[name] = Bundle::Open(PACKED_FILES "/app/AssetBundles/Android/" + name);
  auto load = [&](AssetKind kind, const std::string& name) -> std::optional<std::string> {
    for (auto& [_, bundle] : bundles)
      if (auto asset = bundle->Load(kind, name)) return asset;
    return {};
  };
  SetPictureSource([&](const std::string& name) { return load(AssetKind::Picture, name); });
  SetMeshSource([&](const std::string& name) { return load(AssetKind::Mesh, name); });
  Layouts layouts([&](const std::string& name) { return load(AssetKind::Xml, name); });

  std::string mistakes;
  Object listener;
  LogWritten().Add({&listener, [&](const LogLine& line) { mistakes += line.Message + "\n"; }});
  for (std::string bundle : {"gui", "scene"})
    for (auto& name : bundles[bundle]->Names(AssetKind::Xml))
      if (name != "style") EXPECT_TRUE(layouts.Load(name)) << name;
  EXPECT_EQ(mistakes, "");
  SetPictureSource(nullptr);
  SetMeshSource(nullptr);
}

}  // namespace
}  // namespace citywalk
