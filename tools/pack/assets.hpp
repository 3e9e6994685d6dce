#pragma once
#include <glm/glm.hpp>
#include <map>

#include "drawing.hpp"

namespace citywalk::pack {

// The files of one bundle by name. The files of a folder are the pieces of one cut picture.
using Assets = std::map<std::string, Content>;

// All files below a folder. SVG becomes PNG; one of class "family" becomes a picture for each of its groups.
Assets Collect(const std::filesystem::path& folder, Drawing& drawing);

// One level of a map: the picture in this size, cut into tiles that are numbered row by row from the top
// left. A large one is spread over several packs.
struct Level {
  std::string Name;
  glm::ivec2 Size, Tile;
  int Packs = 0;
};
Assets Cut(const std::filesystem::path& map, const Level& level, Drawing& drawing);

// A zip file whose bytes are the same whenever its assets are.
void WriteBundle(const std::filesystem::path& file, const Assets& assets);

}  // namespace citywalk::pack
