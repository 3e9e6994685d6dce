#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// A body that stands on the map, fitted to each level.
class MapLandmark : public BaseComponent {
 public:
  Task<> InitUI(std::vector<Ref<Node>> grounds);  // of the levels
  void ChangeLandmark(int level);
  void Scale(float scale);  // of its size and place when it was loaded

  FIELDS(MapLandmark, BaseComponent)

 private:
  std::vector<Ref<Node>> mapGrounds_;
  Ref<Node> landmark_;
  glm::vec3 landmarkScale_{1}, landmarkPosition_{0};
};

}  // namespace citywalk
