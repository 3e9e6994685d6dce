/*
 * Turns points of the world into pixels of the screen and back, by way of the camera's own space.
 * Both directions share zoom() and picture(), so they stay each other's inverse only if Project
 * and ScreenToWorldPoint change together.
 */
#include "host/space/camera.hpp"

#include "host/drawing/screen.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(Camera);

// A camera isn't scaled with what it hangs on.
glm::mat4 Camera::toWorld() const {
  glm::mat4 world = glm::mat4_cast(node().WorldRotation());
  world[3] = glm::vec4(node().Position(), 1);
  return world;
}

glm::mat4 Camera::FromWorld() const { return glm::inverse(toWorld()); }

Rect Camera::picture() const {
  Screen& screen = host().Screen;
  if (!View) return {{0, 0}, screen.Size()};
  auto corners = View->WorldCorners();
  return Between(screen.FromWorld(corners[0]), screen.FromWorld(corners[2]));
}

// Units of the picture for each unit of the world, one unit away.
float Camera::zoom(float height) const {
  // At 90 degrees and a height of 600 this is 300 pixels; a thing 2 units away gets 150 for each
  // unit.
  if (!orthographic) return height / 2 / std::tan(glm::radians(fieldOfView) / 2);
  float shown = orthographicSize > 0 ? 2 * orthographicSize : host().Screen.Size().y / host().Screen.Scale();
  return height / shown;
}

glm::vec2 Camera::Project(glm::vec3 seen, float height) const {
  // In perspective z must not be 0, and a point behind the camera comes out mirrored.
  return glm::vec2(seen) * zoom(height) / (orthographic ? 1 : seen.z);
}

glm::vec3 Camera::WorldToScreenPoint(glm::vec3 world) const {
  glm::vec3 seen = FromWorld() * glm::vec4(world, 1);
  Rect on = picture();
  return {on.Center() + Project(seen, on.Size.y), seen.z};
}

glm::vec3 Camera::ScreenToWorldPoint(glm::vec3 point) const {
  Rect on = picture();
  glm::vec2 aside = (glm::vec2(point) - on.Center()) / zoom(on.Size.y) * (orthographic ? 1 : point.z);
  return toWorld() * glm::vec4(aside, point.z, 1);
}

Ray Camera::ScreenPointToRay(glm::vec2 point) const {
  // Two points under the same pixel, one unit apart in depth, give the direction for both kinds of
  // camera.
  glm::vec3 from = ScreenToWorldPoint({point, nearClipPlane}),
            to = ScreenToWorldPoint({point, nearClipPlane + 1});
  return {from, glm::normalize(to - from)};
}

bool Camera::Shows(int layer) const {
  return layers.empty() || std::ranges::find(layers, layer) != layers.end();
}

}  // namespace citywalk
