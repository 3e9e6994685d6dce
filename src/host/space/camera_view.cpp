/*
 * Paints what a camera sees into the rectangle of a node, with no depth buffer: everything becomes
 * pieces that are sorted and painted from far to near. A Scenery serves one painting. Its
 * constructor works out the limits of the view, the two Add methods collect pieces, and its Paint
 * comes last. Triangles are turned into camera space, clipped and cut up on the way; flat bodies
 * stay whole.
 */
#include "host/space/camera_view.hpp"

#include "host/base/polygon.hpp"
#include "host/drawing/canvas.hpp"
#include "host/space/flat_body.hpp"
#include "host/space/mesh_renderer.hpp"

namespace citywalk {
HOST_COMPONENT(MeshRenderer);
HOST_COMPONENT(FlatBody);
HOST_COMPONENT(CameraView);

namespace {

// The painter stretches pictures evenly over a triangle, so one that reaches far away is cut into several.
constexpr float kDeepest = 1.25f;

// From over the viewer's left shoulder, wherever the camera stands.
const glm::vec3 kToLight = glm::normalize(glm::vec3(-0.5f, 0.9f, -0.7f));
// The light on faces turned away from kToLight. A color part of 200 becomes 110 there and stays
// 200 when faced straight on.
constexpr float kShade = 0.55f;

// As the camera sees it
struct Corner {
  glm::vec3 Place;
  glm::vec2 Texture;
  Color Color;
};
using Triangle = std::array<Corner, 3>;

Corner Between(const Corner& a, const Corner& b, float share) {
  return {glm::mix(a.Place, b.Place, share), glm::mix(a.Texture, b.Texture, share),
          Mix(a.Color, b.Color, share)};
}

Color Lit(Color color, glm::vec3 normal) {
  float light = kShade + (1 - kShade) * std::max(glm::dot(normal, kToLight), 0.0f);
  auto part = [&](std::uint8_t value) { return static_cast<std::uint8_t>(value * light); };
  return {part(color.R), part(color.G), part(color.B), color.A};
}

class Scenery {
 public:
  Scenery(const Camera& camera, const Rect& area) : camera_(camera), area_(area) {
    // Half the picture in units, at distance 1. For 800 by 600 pixels and 90 degrees that is 400 /
    // 300 = 1.33 and 1.
    glm::vec2 reach = area.Size / 2.0f / camera.Project({1, 1, 1}, area.Size.y);
    float wider = camera.orthographic ? 0 : 1, even = 1 - wider;  // with the distance
    // The lower limit of 0.01 keeps each clipped z above 0, which the division in Project and the
    // ratio in split() need.
    sides_ = {{0, 0, 1, -std::max(camera.nearClipPlane, 0.01f)}, {0, 0, -1, camera.farClipPlane}};
    for (float way : {1.0f, -1.0f}) {
      // In perspective the limit grows with z: with a reach of 1.33, x = -2 gives -0.67 at z = 1,
      // outside, and 0.67 at z = 2, inside. A flat camera has the same limit at any distance.
      sides_.push_back({way, 0, reach.x * wider, reach.x * even});
      sides_.push_back({0, way, reach.y * wider, reach.y * even});
    }
  }

  void Add(const MeshRenderer& body, float alpha) {
    glm::mat4 to_world = body.node().ToWorld(), to_camera = camera_.FromWorld() * to_world;
    if (glm::determinant(glm::mat3(to_world)) == 0) return;  // hidden by its scale
    // Under uneven scale, normals turned by the plain matrix would no longer stand upright on
    // their faces.
    glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(to_world)));
    auto effects = body.material ? body.material->Read() : Material::Effects();
    Color color = body.color;
    color.A = static_cast<std::uint8_t>(color.A * effects.Alpha * alpha);
    auto seen = [&](const Mesh::Corner& corner) {
      return Corner{to_camera * glm::vec4(corner.Position, 1), corner.Texture + effects.Offset,
                    body.lit ? Lit(color, glm::normalize(turn * corner.Normal)) : color};
    };
    // keep() gives this to each piece, so it is set before the first triangle is clipped. Null is
    // allowed and is painted plain.
    picture_ = body.picture.get();
    auto& corners = body.mesh->Corners;
    for (std::size_t i = 0; i + 3 <= corners.size(); i += 3)
      if (Triangle triangle{seen(corners[i]), seen(corners[i + 1]), seen(corners[i + 2])};
          facesCamera(triangle))
        clip(triangle);
  }

  // While the camera turns, it keeps its size: a picture of the same size is only copied.
  void Add(const FlatBody& body, float alpha) {
    Rect rect = body.node().LocalRect();
    glm::mat4 to_camera = camera_.FromWorld() * body.node().ToWorld();
    glm::vec3 middle = to_camera * glm::vec4(rect.Center(), 0, 1);
    // Its middle alone decides; what sticks out at the sides is cut off by the brush's clip.
    if (middle.z < camera_.nearClipPlane || middle.z > camera_.farClipPlane) return;
    glm::vec2 size = rect.Size * glm::vec2(std::abs(to_camera[0].x), std::abs(to_camera[1].y));
    // Measured by distance instead of depth: a middle at (3, 0, 4) counts as 5 away. Turning the
    // camera changes z but not this length.
    glm::vec2 seen = camera_.Project({size, glm::length(middle)}, area_.Size.y);
    glm::vec2 at = area_.Center() + camera_.Project(middle, area_.Size.y);
    Color color = body.color;
    color.A = static_cast<std::uint8_t>(color.A * alpha);
    // The first corner only carries the color. Paint knows a flat body by its area, which
    // triangles leave empty.
    pieces_.push_back({middle.z, body.picture.get(), {Corner{{}, {}, color}}, Rect{at - seen / 2.0f, seen}});
  }

  // Neighbours with the same picture go together.
  void Paint(Brush& brush) {
    std::ranges::sort(pieces_, std::ranges::greater(), &Piece::Distance);
    std::vector<MeshPoint> together;
    for (std::size_t i = 0; i < pieces_.size(); ++i) {
      if (const Piece& flat = pieces_[i]; !flat.Area.Empty()) {
        brush.Draw(*flat.Picture, flat.Area, {.Tint = flat.Corners[0].Color});
        continue;
      }
      for (auto& [place, texture, color] : pieces_[i].Corners)
        together.push_back({area_.Center() + camera_.Project(place, area_.Size.y), texture, color});
      const Picture* picture = pieces_[i].Picture;
      // A flat body or another picture ends the run, so `together` is empty whenever a flat body's
      // turn comes. Joining more than direct neighbours would break the order from far to near.
      if (i + 1 < pieces_.size() && pieces_[i + 1].Picture == picture && pieces_[i + 1].Area.Empty())
        continue;
      brush.Draw(picture ? *picture : brush.Plain(), together);
      together.clear();
    }
  }

 private:
  // Pictures are only borrowed from their bodies, which have to outlive the Scenery.
  struct Piece {
    float Distance;
    const Picture* Picture;
    Triangle Corners;
    Rect Area{};  // of a flat body
  };

  bool facesCamera(const Triangle& triangle) const {
    auto& [a, b, c] = triangle;
    // The camera stands at the origin, so in perspective a corner's place is also the direction
    // towards it. A face pointing to (0, 0, -1) with a corner at (0, 0, 5) gives -5 and is kept.
    glm::vec3 view = camera_.orthographic ? glm::vec3(0, 0, 1) : a.Place;
    return glm::dot(Mesh::Outwards(a.Place, b.Place, c.Place), view) < 0;
  }

  // Only what lies before the camera and within its picture stays.
  void clip(const Triangle& triangle) {
    std::vector<Corner> rest(triangle.begin(), triangle.end());
    for (glm::vec4 side : sides_)
      rest = PartInside(
          rest, [&](const Corner& corner) { return glm::dot(side, glm::vec4(corner.Place, 1)); }, Between);
    // Clipping can add corners, so the rest is laid out as a fan around the first: five corners
    // make three triangles, fewer than three make none.
    for (std::size_t i = 2; i < rest.size(); ++i) split({rest[0], rest[i - 1], rest[i]});
  }

  // Always at the middle of the deepest edge, so that neighbours are cut at the same places.
  void split(const Triangle& triangle) {
    int deepest = 0;
    float most = 0;
    for (int i = 0; i < 3; ++i) {
      float a = triangle[i].Place.z, b = triangle[(i + 1) % 3].Place.z;
      float depth = std::max(a, b) / std::min(a, b);
      if (depth > most) most = depth, deepest = i;
    }
    // An edge from z = 2 to 4 has ratio 2 and is cut at 3; the halves, 1.5 and 1.33, are cut once
    // more. The ratio shrinks with each cut, so this ends. Flat pictures have no perspective to
    // correct.
    if (most <= kDeepest || camera_.orthographic) return keep(triangle);
    const Corner &a = triangle[deepest], &b = triangle[(deepest + 1) % 3], &c = triangle[(deepest + 2) % 3];
    Corner middle = Between(a, b, 0.5f);
    split({a, middle, c});
    split({middle, b, c});
  }

  // By its farthest corner, so that the ground lies under what stands on it.
  void keep(const Triangle& triangle) {
    auto& [a, b, c] = triangle;
    pieces_.push_back({std::max({a.Place.z, b.Place.z, c.Place.z}), picture_, triangle});
  }

  const Camera& camera_;
  const Rect area_;
  std::vector<glm::vec4> sides_;  // of what is seen; their products with points inside are above 0
  const Picture* picture_ = nullptr;
  std::vector<Piece> pieces_;
};

}  // namespace

void CameraView::OnLateUpdate() {
  if (!camera) return;
  // From now on the camera's screen points are measured within this node.
  camera->View = node();
  // Fractions are dropped: a depth of 0.5 becomes 0 and doesn't override the sorting.
  auto order = static_cast<int>(camera->depth);
  auto& canvas = node().GetOrAdd<Canvas>();
  if (std::exchange(canvas.sortingOrder, order) != order) node().TouchLook();
  canvas.overrideSorting = order != 0;
}

bool CameraView::Holds(glm::vec2 point) const { return camera && camera->Running() && Graphic::Holds(point); }

bool CameraView::Shows(const Node& body) const {
  return camera && camera->Running() && camera->Shows(body.Layer());
}

void CameraView::Paint(Brush& brush) {
  if (!camera || !camera->Running()) return;
  Rect area = node().LocalRect();
  // Comes before all drawing, since flat bodies aren't clipped by the Scenery.
  brush.ClipTo(area);
  if (camera->clearFlags == Camera::ClearFlags::SolidColor) brush.Fill(area, camera->backgroundColor);
  Scenery scenery(*camera, area);
  for (auto& body : MeshRenderer::All())
    if (body->mesh && Shows(body->node())) scenery.Add(*body, alphaOf(body->node()));
  for (auto& body : FlatBody::All())
    if (body->picture && Shows(body->node())) scenery.Add(*body, alphaOf(body->node()));
  scenery.Paint(brush);
}

// What stands above both counts for the whole view.
float CameraView::alphaOf(const Node& body) const {
  float alpha = 1;
  // Stops at the first node that also stands above the view. Alphas of 0.5 for a body and 0.8 for
  // its group give 0.4; that of a shared root is left out.
  for (auto* above = &body; above && !node().IsBelow(*above); above = above->Parent())
    alpha *= above->Alpha();
  return alpha;
}

}  // namespace citywalk
