#pragma once
#include "app/town/records/explore_dto.hpp"
#include "host/space/camera.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// On the AR camera: it looks where the phone looks. The first look of a run is what places are reckoned from:
// x right, y up, z ahead; a unit is about a foot.
class ArSessionInit : public Component {
 public:
  inline static Ref<ArSessionInit> Instance;

  Task<bool> EnableAr();  // false: the visitor doesn't want to
  void DisableAr();

  // Then Core::ReInitModel tells when the first look is known. Without a point's own place its figure stands
  // straight ahead.
  void Begin(SharedExplore point, bool isExperience);
  glm::vec3 Placement() const;  // of what stands at the point

  void OnCreate() override { Instance = this; }
  void OnUpdate() override;
  void OnDestroy() override;

  enum Range { kOwnPlace, kAhead, kHeading };
  Range InRange = kAhead;
  glm::vec3 TV{0};     // the point's own place
  glm::vec3 InitP{0};  // which way the phone faced, when nothing else is known
  bool bFirst = false;

 private:
  struct ArPlace {
    glm::dvec2 Place;
    float Height;
  };
  std::optional<ArPlace> place() const;  // that the point gives its figure
  void updateLocal(const glm::quat& attitude);
  void updateWorld(const glm::quat& attitude);
  void updateWorldRel(const glm::quat& attitude);
  void turn(const glm::quat& to, float late);

  SharedExplore point_;
  bool isExperience_ = false;
  glm::quat InitQua{1, 0, 0, 0};
};

}  // namespace citywalk
