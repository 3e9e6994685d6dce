#include "app/map/route/curve_mesh_builder.hpp"

#include "app/town/guide_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(CurveMeshBuilder);

namespace {

constexpr float kTutorialWidth = 1.5f;

glm::vec2 LeftOf(glm::vec2 way) {
  float length = glm::length(way);
  return length > 0 ? glm::vec2(-way.y, way.x) / length : glm::vec2(0);
}

float Cross(glm::vec2 a, glm::vec2 b) { return a.x * b.y - a.y * b.x; }

}  // namespace

void CurveMeshBuilder::InsertNode(int index, glm::vec2 point) {
  nodeList.insert(nodeList.begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(nodeList)), point);
}

void CurveMeshBuilder::RemoveNode(int index) {
  if (index >= 0 && index < std::ssize(nodeList)) nodeList.erase(nodeList.begin() + index);
}

bool CurveMeshBuilder::SetLine() {
  if (nodeList.size() < 2) return Clear(), false;
  auto curve = Curve();
  auto vertices = Vertices(curve, GuideCtrl::TravelGuideRuns() ? kTutorialWidth : lineWidth);
  std::vector<float> way{0};
  for (size_t i = 1; i < curve.size(); ++i) way.push_back(way.back() + glm::distance(curve[i - 1], curve[i]));
  if (way.back() == 0) return Clear(), false;

  float repeats = Tiling(way.back()) / way.back();
  auto corner = [&](size_t i) {
    return MeshPoint{vertices[i], {way[i / 2] * repeats, i % 2 == 0 ? 1.0f : 0.0f}};
  };
  std::vector<MeshPoint> triangles;
  triangles.reserve(3 * vertices.size() - 6);
  for (size_t i = 2; i < vertices.size(); i += 2)
    for (size_t each : {i - 2, i, i - 1, i - 1, i, i + 1}) triangles.push_back(corner(each));
  SetTriangles(std::move(triangles));
  return true;
}

std::vector<glm::vec2> CurveMeshBuilder::Curve() const {
  std::vector<glm::vec2> curve{nodeList.front()};
  int pieces = 2 * smooth;
  for (size_t i = 0; i + 1 < nodeList.size(); ++i) {
    glm::vec2 p1 = nodeList[i], p2 = nodeList[i + 1];
    glm::vec2 p0 = i > 0 ? nodeList[i - 1] : p1, p3 = i + 2 < nodeList.size() ? nodeList[i + 2] : p2;
    glm::vec2 c1 = 0.5f * (p2 - p0), c2 = p0 - 2.5f * p1 + 2.0f * p2 - 0.5f * p3,
              c3 = 0.5f * (-p0 + 3.0f * p1 - 3.0f * p2 + p3);
    for (int piece = 1; piece <= pieces; ++piece) {
      float t = static_cast<float>(piece) / static_cast<float>(pieces);
      curve.push_back(p1 + t * (c1 + t * (c2 + t * c3)));
    }
  }
  return curve;
}

std::vector<glm::vec2> CurveMeshBuilder::Vertices(const std::vector<glm::vec2>& curve, float width) const {
  auto left = side(curve, width / 2), right = side(curve, -width / 2);
  std::vector<glm::vec2> vertices;
  for (size_t i = 0; i < curve.size(); ++i) vertices.insert(vertices.end(), {left[i], right[i]});
  return vertices;
}

std::vector<glm::vec2> CurveMeshBuilder::side(const std::vector<glm::vec2>& curve, float distance) const {
  std::vector<glm::vec2> points{curve[0] + distance * LeftOf(curve[1] - curve[0])};
  for (size_t i = 1; i + 1 < curve.size(); ++i)
    points.push_back(joint(curve[i], curve[i] - curve[i - 1], curve[i + 1] - curve[i], distance));
  points.push_back(curve.back() + distance * LeftOf(curve.back() - curve[curve.size() - 2]));
  return points;
}

// Where the two shifted pieces meet; a bend too slight or too sharp for that takes the next piece's start.
glm::vec2 CurveMeshBuilder::joint(glm::vec2 corner, glm::vec2 before, glm::vec2 after, float distance) const {
  glm::vec2 start = corner + distance * LeftOf(after);
  float turn = Cross(before, after);
  float angle = glm::degrees(std::abs(std::atan2(turn, glm::dot(before, after))));
  if (turn == 0 || angle < angleLimit || 180 - angle < angleLimit) return start;
  glm::vec2 end = corner + distance * LeftOf(before);
  return end + before * (Cross(start - end, after) / turn);
}

float CurveMeshBuilder::Tiling(float length) const {
  return length / (ltag == Kind::Walk ? 400.0f : 40.0f) * line_density;
}

}  // namespace citywalk
