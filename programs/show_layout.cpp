#include <fstream>

#include "host/base/log.hpp"
#include "host/data/bundle.hpp"
#include "host/drawing/picture.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/layout/layout.hpp"
#include "host/space/mesh.hpp"

using namespace citywalk;

namespace {

std::optional<std::string> ReadLayout(const std::string& name) {
  for (const char* folder : {"gui/", "scene/", ""})
    if (std::ifstream file(std::string("content/") + folder + name + ".xml"); file)
      return std::string(std::istreambuf_iterator<char>(file), {});
  return {};
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    fmt::print(stderr, "show_layout NAME PICTURE.png\n");
    return 2;
  }
  auto pictures = Bundle::Open(PACKED_FILES "/app/AssetBundles/Android/ui");
  SetPictureSource([&](const std::string& name) { return pictures->Load(AssetKind::Picture, name); });
  auto meshes = Bundle::Open(PACKED_FILES "/app/AssetBundles/Android/mesh");
  SetMeshSource([&](const std::string& name) { return meshes->Load(AssetKind::Mesh, name); });

  Host host;
  host.Screen.Open({});
  auto node = Layouts(ReadLayout).Load(arguments[1]);
  if (!node) return 1;
  host.Root.Add(std::move(node));
  host.Frame(1 / 60.0);
  auto bytes = EncodePng(*host.Screen.Capture());
  std::ofstream(arguments[2], std::ios::binary)
      .write(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  return ErrorsLogged() ? 1 : 0;
}
