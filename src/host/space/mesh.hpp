#pragma once
#include <glm/glm.hpp>
#include <vector>

#include "host/data/named_assets.hpp"

namespace citywalk {

// The surface of a body in triangles: x right, y up, z away from the viewer.
struct Mesh {
  struct Corner {
    glm::vec3 Position{0}, Normal{0};
    glm::vec2 Texture{0};  // share of the picture, (0, 0) is its lower left corner
  };
  std::string Name;
  // Three for each triangle, counter-clockwise for who looks from outside; nobody sees it from inside.
  std::vector<Corner> Corners;
  static glm::vec3 Outwards(glm::vec3 a, glm::vec3 b, glm::vec3 c) { return glm::cross(c - a, b - a); }

  // The lines v, vt, vn and f of a Wavefront OBJ file; throws when they don't fit together.
  static Mesh Read(std::string_view text);
};
using SharedMesh = std::shared_ptr<Mesh>;

void SetMeshSource(AssetSource source);
SharedMesh MeshNamed(const std::string& name);  // null, with a line in the log, when there is none
bool ReadText(std::string_view text, SharedMesh& mesh);

}  // namespace citywalk
