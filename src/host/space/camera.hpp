#pragma once
#include "host/base/color.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

struct Ray {
  glm::vec3 Origin{0}, Direction{0, 0, 1};
  glm::vec3 At(float length) const { return Origin + Direction * length; }
};

// Looks at the world from its node's place, along z. Its picture covers the screen, or the CameraView that
// shows it. Points of the screen are pixels from its lower left corner; their z is how far in front of the
// camera they lie.
class Camera : public Component {
 public:
  enum class ClearFlags { SolidColor, Depth };  // Depth: what was drawn before stays behind its picture
  BOOST_DESCRIBE_NESTED_ENUM(ClearFlags, SolidColor, Depth)

  bool orthographic = false;   // flat: things are as large far away as they are near
  float fieldOfView = 60;      // degrees, from the picture's bottom to its top
  float orthographicSize = 0;  // half of what a flat picture shows in height; 0: as the pages are drawn
  float nearClipPlane = 0.3f, farClipPlane = 1000;
  std::vector<int> layers;  // of the things that it shows; none: all
  ClearFlags clearFlags = ClearFlags::SolidColor;
  Color backgroundColor;
  float depth = 0;  // cameras are shown in this order, the pages' own at 0
  FIELDS(Camera, Component, orthographic, fieldOfView, orthographicSize, nearClipPlane, farClipPlane, layers,
         clearFlags, backgroundColor, depth)

  glm::vec3 WorldToScreenPoint(glm::vec3 world) const;
  glm::vec3 ScreenToWorldPoint(glm::vec3 point) const;
  Ray ScreenPointToRay(glm::vec2 point) const;

  // For those who draw what it sees. Its own coordinates: it stands in the middle and looks along z.
  glm::mat4 FromWorld() const;
  glm::vec2 Project(glm::vec3 seen, float height) const;  // from the middle of a picture of this height
  bool Shows(int layer) const;
  Ref<Node> View;  // where its picture is shown; none: the screen

 private:
  glm::mat4 toWorld() const;
  float zoom(float height) const;
  Rect picture() const;  // in pixels of the screen
};

}  // namespace citywalk
