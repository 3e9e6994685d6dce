/*
 * Measures how far away a ray meets a shape, which point of a shape lies nearest, and whether two
 * shapes touch. Hit, Nearest and Touches each begin by turning the shape into a Body in the world:
 * a box padded all round by a radius. A plain box has radius 0 and a ball has half size 0, so
 * Nearest and Touches need no separate cases. CastRay and ContactSensor put these questions to the
 * colliders in Collider::All().
 */
#include "host/space/collider.hpp"

namespace citywalk {
HOST_COMPONENT(BoxCollider);
HOST_COMPONENT(SphereCollider);

// In the world
struct Collider::Body {
  glm::vec3 Center, Half;
  glm::mat3 Axes;
  float Radius;

  glm::vec3 Nearest(glm::vec3 point) const {
    // A vector times Axes goes into the box's own directions, Axes times a vector comes back. No
    // inverse is needed because a rotation's columns have length 1 and stand at right angles.
    return Center + Axes * glm::clamp((point - Center) * Axes, -Half, Half);
  }
  float Reach(glm::vec3 direction) const { return glm::dot(glm::abs(direction * Axes), Half) + Radius; }
};

Collider::Body Collider::body() const {
  auto [size, radius] = shape();
  // A mirrored node has a negative scale, which would swap the limits of the clamp in Nearest.
  glm::vec3 scale = glm::abs(node().WorldScale());
  return {.Center = node().ToWorld(center),
          .Half = size * scale * 0.5f,
          .Axes = glm::mat3_cast(node().WorldRotation()),
          .Radius = radius * std::max({scale.x, scale.y, scale.z})};
}

std::optional<float> Collider::Hit(const Ray& ray) const {
  Body body = this->body();
  glm::vec3 from = ray.Origin - body.Center;
  if (body.Radius > 0) {
    // The direction must have length 1, or the result is no distance. From 5 in front of the
    // middle of a ball of radius 1, along is 5, rest 24 and inside 1: it hits at 4.
    float along = -glm::dot(from, ray.Direction), rest = glm::dot(from, from) - body.Radius * body.Radius;
    float inside = along * along - rest;
    if (inside < 0 || along < 0 || rest < 0) return {};
    return along - std::sqrt(inside);
  }
  from = from * body.Axes;
  glm::vec3 way = ray.Direction * body.Axes;
  float enter = 0, leave = std::numeric_limits<float>::max();
  for (int axis = 0; axis < 3; ++axis) {
    if (way[axis] == 0) {
      if (std::abs(from[axis]) > body.Half[axis]) return {};
      continue;
    }
    float a = (-body.Half[axis] - from[axis]) / way[axis], b = (body.Half[axis] - from[axis]) / way[axis];
    // The ray is in the box while it is between all three pairs of faces, so the latest entry and
    // the earliest exit count.
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  if (enter > leave || enter == 0) return {};  // it starts inside
  return enter;
}

glm::vec3 Collider::Nearest(glm::vec3 point) const {
  Body body = this->body();
  glm::vec3 nearest = body.Nearest(point), way = point - nearest;
  float length = glm::length(way);
  return length <= body.Radius ? point : nearest + way * (body.Radius / length);
}

// They are apart when there is a direction in which they are.
bool Collider::Touches(const Collider& other) const {
  Body a = body(), b = other.body();
  auto apart = [&](glm::vec3 direction) {
    float length = glm::length(direction);
    if (length < 1e-6f) return false;
    direction /= length;
    return std::abs(glm::dot(direction, b.Center - a.Center)) > a.Reach(direction) + b.Reach(direction);
  };
  // Face directions and crossed edges settle it for two boxes; balls need the last two directions,
  // from each centre to the other's nearest point. Parallel edges cross to zero, which apart()
  // takes as no gap.
  for (int i = 0; i < 3; ++i) {
    if (apart(a.Axes[i]) || apart(b.Axes[i])) return false;
    for (int k = 0; k < 3; ++k)
      if (apart(glm::cross(a.Axes[i], b.Axes[k]))) return false;
  }
  return !apart(b.Nearest(a.Center) - a.Center) && !apart(a.Nearest(b.Center) - b.Center);
}

Collider* CastRay(const Ray& ray, std::optional<int> layer) {
  Collider* nearest = nullptr;
  float distance = std::numeric_limits<float>::max();
  for (auto& collider : Collider::All()) {
    if (layer && collider->node().Layer() != *layer) continue;
    auto hit = collider->Hit(ray);
    if (!hit || *hit >= distance) continue;
    nearest = collider;
    distance = *hit;
  }
  return nearest;
}

void ContactSensor::OnLateUpdate() {
  std::vector<Ref<Collider>> own, now;
  for (auto& collider : Collider::All())
    if (&collider->node() == &node()) own.push_back(collider);
  for (auto& other : Collider::All())
    if (&other->node() != &node() &&
        std::ranges::any_of(own, [&](auto& collider) { return collider->Touches(*other); }))
      now.push_back(other);

  // Stored before the hooks run, and they walk local lists: a hook may disable the sensor, which
  // clears touched_.
  auto before = std::exchange(touched_, now);
  auto in = [](auto& list, Collider* one) {
    return std::ranges::find(list, one, &Ref<Collider>::Get) != list.end();
  };
  for (auto& other : before)
    if (other && !in(now, other)) OnContactEnd(*other);
  for (auto& other : now)
    if (other) in(before, other) ? OnContactStay(*other) : OnContactBegin(*other);
}

}  // namespace citywalk
