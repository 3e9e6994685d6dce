/*
 * Turns the text of an OBJ file into a list of triangles and hands out meshes by name. Read cuts
 * the text into lines and feeds them in order to an ObjReader, which gathers places, normals and
 * texture points and resolves each face against what it has gathered so far. A face can therefore
 * use only lines above it. MeshNamed gives Read to the shared store of named assets as its loader.
 */
#include "host/space/mesh.hpp"

#include "host/base/number.hpp"

namespace citywalk {
namespace {

constexpr std::string_view kSpace = " \t\r";

std::string_view NextWord(std::string_view& line) {
  // With nothing but space left, the whole line is removed and the word is empty, which is how
  // face() knows the end.
  line.remove_prefix(std::min(line.find_first_not_of(kSpace), line.size()));
  std::string_view word = line.substr(0, line.find_first_of(kSpace));
  line.remove_prefix(word.size());
  return word;
}

template <class T>
T Number(std::string_view word) {
  auto number = NumberIn<T>(word);
  if (!number) throw std::runtime_error(fmt::format("\"{}\" is no number", word));
  return *number;
}

// Such files look along -z.
glm::vec3 Vector(std::string_view line) {
  // Each call takes a word off the line, so x and y must be read in this order before z. Turning z
  // round mirrors the body, which is why Mesh::Outwards crosses c - a with b - a.
  float x = Number<float>(NextWord(line)), y = Number<float>(NextWord(line));
  return {x, y, -Number<float>(NextWord(line))};
}

class ObjReader {
 public:
  void Line(std::string_view line) {
    // Other kinds of lines match nothing below and are passed over, as are surplus words after the
    // numbers.
    std::string_view kind = NextWord(line);
    if (kind == "v") places_.push_back(Vector(line));
    if (kind == "vn") normals_.push_back(Vector(line));
    if (kind == "vt") textures_.push_back({Number<float>(NextWord(line)), Number<float>(NextWord(line))});
    if (kind == "f") face(line);
  }
  std::vector<Mesh::Corner> Corners;

 private:
  void face(std::string_view line) {
    std::vector<Mesh::Corner> polygon;
    for (auto word = NextWord(line); !word.empty(); word = NextWord(line)) polygon.push_back(corner(word));
    if (polygon.size() < 3) throw std::runtime_error("a face has fewer than three corners");
    // Corners without a normal get that of the flat face, taken from its first three corners. If
    // these lie on one line it is zero and stays so, since normalizing it would divide by zero.
    glm::vec3 across = Mesh::Outwards(polygon[0].Position, polygon[1].Position, polygon[2].Position);
    for (auto& corner : polygon)
      if (corner.Normal == glm::vec3(0) && across != glm::vec3(0)) corner.Normal = glm::normalize(across);
    // A fan around the first corner: four corners 0 1 2 3 become 0 1 2 and 0 2 3. This fits convex
    // polygons.
    for (std::size_t i = 2; i < polygon.size(); ++i)
      Corners.insert(Corners.end(), {polygon[0], polygon[i - 1], polygon[i]});
  }

  // "place/texture/normal", the last two may be missing
  Mesh::Corner corner(std::string_view word) const {
    // Each call eats one part and its slash, so the order of the calls matters: "7//3" gives "7",
    // then nothing, then "3".
    auto part = [&] {
      std::string_view number = word.substr(0, word.find('/'));
      word.remove_prefix(std::min(number.size() + 1, word.size()));
      return number;
    };
    Mesh::Corner corner{.Position = pick(places_, part())};
    if (auto number = part(); !number.empty()) corner.Texture = pick(textures_, number);
    if (auto number = part(); !number.empty()) corner.Normal = pick(normals_, number);
    return corner;
  }

  // Counted from 1, or back from the last one
  template <class T>
  static T pick(const std::vector<T>& all, std::string_view number) {
    auto index = Number<long>(number);
    // With 8 places, -1 becomes 8 and picks all[7]. An index of 0 stays 0 and is refused below.
    if (index < 0) index += static_cast<long>(all.size()) + 1;
    if (index < 1 || index > static_cast<long>(all.size()))
      throw std::runtime_error(fmt::format("there is no corner {}", number));
    return all[index - 1];
  }

  std::vector<glm::vec3> places_, normals_;
  std::vector<glm::vec2> textures_;
};

NamedAssets<Mesh>& All() {
  static NamedAssets<Mesh> all("mesh");
  return all;
}

}  // namespace

Mesh Mesh::Read(std::string_view text) {
  ObjReader reader;
  for (std::size_t at = 0; at < text.size();) {
    std::string_view line = text.substr(at, text.find('\n', at) - at);
    // After a last line without a line break this is one past the end of the text, so the loop
    // must compare with <.
    at += line.size() + 1;
    reader.Line(line);
  }
  return {.Corners = std::move(reader.Corners)};
}

void SetMeshSource(AssetSource source) { All().SetSource(std::move(source)); }

SharedMesh MeshNamed(const std::string& name) {
  return All().Get(name, [](const std::string& text) { return std::make_shared<Mesh>(Mesh::Read(text)); });
}

bool ReadText(std::string_view text, SharedMesh& mesh) {
  // An empty text is a valid way to say "no mesh". When a name isn't found, mesh has already been
  // set to null.
  mesh = text.empty() ? nullptr : MeshNamed(std::string(text));
  return text.empty() || mesh;
}

}  // namespace citywalk
