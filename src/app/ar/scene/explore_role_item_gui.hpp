#pragma once
#include "app/ar/scene/model_display.hpp"
#include "app/town/records/explore_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/space/flat_body.hpp"
#include "host/text/label.hpp"
#include "ui/input/collision_object.hpp"
#include "ui/input/drag_object.hpp"

namespace citywalk {

// What stands before the AR camera at an exploration point: a figure behind its barrier, and the time ball
// that the visitor throws at it.
class ExploreRoleItemGui : public BaseComponent {
 public:
  // Ends when everything is there. Throws when it can't be had.
  Task<> StartInit(Scope& opening, SharedExplore point);
  void WakeUpModel();           // the ball is in the hand
  void ResetUIAndBuildModel();  // the figure is free and tells its name
  void SetDragValue(bool isDrag);
  void DestroyTemplate();

  // The figure, while the visitor has to find it
  Node* Wanted() const { return waiting_ ? roleModel_.Get() : nullptr; }
  ModelDisplay* Figure() const { return roleModel_ ? roleModel_->Get<ModelDisplay>() : nullptr; }
  bool InView = false;  // else nobody is told how to throw

  Callback<> Freed;  // a ball has met it

  void OnLateUpdate() override;
  void OnDestroy() override { DestroyTemplate(); }

 private:
  Task<> createModels(Scope& opening);
  Task<> loadFigure(Scope& opening);
  Task<> draw(Scope& opening, Ref<FlatBody> thing, Task<SharedPicture> coming);
  Task<> tellName(Scope& run, float after);
  void follow(Node& onPage, glm::vec3 place) const;

  // The throw
  void startPress(const std::string& name);
  void press(const std::string& name);
  void endPress(const std::string& name);
  void hitSphere(glm::vec3 end);
  void exit(const std::string& name);
  void hit();
  Task<> miss(Scope& run);
  Task<> comeBack(Scope& run);
  Task<> losePatience(Scope& thrown);

  // On the page
  Ref<Node> exploreRoleModels, sphereUI, guideExplore, successPlane;
  FIELDS(ExploreRoleItemGui, BaseComponent, exploreRoleModels, sphereUI, guideExplore, successPlane)

  // In space: all of it, the holder that turns to the visitor with what stands there, and the two balls
  Ref<Node> models_, personModel_, roleModel_, personCircleModel_, sphereModel_, sphereModelARUI_,
      successRoleName_;
  SharedExplore point_;
  Scope run_{*this}, throw_{*this};                        // until the next of either
  glm::vec3 rest_{0}, from_{0}, before_{0};                // the hand ball's places before the camera
  bool waiting_ = false, isDrag_ = true, thrown_ = false;  // for a throw
  float idle_ = 0, rested_ = 0;                            // seconds; the finger
};

// The push that a drag of the hand ball gives. It reaches as far as the figure, and not over its head; places
// are as the camera sees them.
glm::vec3 ThrowOf(glm::vec3 from, glm::vec3 to, glm::vec3 head, const glm::quat& camera);

}  // namespace citywalk
