#include "app/ar/scene/throw_ball.hpp"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

namespace citywalk {
namespace {

constexpr float kGravityFactor = 3, kGravity = -9.8f * kGravityFactor, kForce = 50;

glm::mat3 Turned(glm::vec2 direction) {
  glm::mat4 right = glm::rotate(glm::mat4(1), glm::radians(direction.x), {0, 1, 0});
  return glm::mat3(glm::rotate(right, glm::radians(-direction.y), {1, 0, 0}));
}

}  // namespace

glm::vec3 Placed(glm::vec3 seen, glm::vec2 direction) { return Turned(direction) * seen; }
glm::vec3 Seen(glm::vec3 place, glm::vec2 direction) { return glm::transpose(Turned(direction)) * place; }

ThrownBall::ThrownBall(glm::vec3 from, glm::vec3 to, float gap, glm::vec2 direction)
    : place_(Placed(to, direction)) {
  glm::vec3 way = glm::normalize(to) - glm::normalize(from);
  float angle = glm::radians(std::clamp((glm::distance(from, to) * 0.25f + 1) * 60, 60.0f, 75.0f));
  glm::vec3 throw_ = glm::vec3(way.x, way.y / angle, way.y) * kForce;
  if (gap > 1 && throw_.z > 0.1f) throw_ *= std::clamp(throw_.z, gap - 1, gap + 1) / throw_.z;
  speed_ = Placed(throw_ * glm::vec3(1.6f, 1, 1.6f) * kGravityFactor, direction);
}

// In steps shorter than the figure is deep, so that the ball can't pass through it.
ThrownBall::Fate ThrownBall::Fly(float seconds, glm::vec3 figure) {
  constexpr float kStep = 0.01f, kGround = -8, kPatience = 3;
  glm::vec3 ahead = glm::normalize(glm::vec3(figure.x, 0, figure.z)), aside{ahead.z, 0, -ahead.x};
  for (; seconds > 0; seconds -= kStep) {
    float step = std::min(seconds, kStep);
    speed_.y += kGravity * step;
    place_ += speed_ * step;
    time_ += step;
    glm::vec3 to = place_ - figure;
    bool inside =
        std::abs(glm::dot(to, ahead)) < 1 && std::abs(glm::dot(to, aside)) < 3 && std::abs(to.y) < 5;
    if (inside) return Fate::Hits;
    if (place_.y < kGround || time_ > kPatience) return Fate::Misses;
  }
  return Fate::Flies;
}

}  // namespace citywalk
