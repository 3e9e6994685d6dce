#pragma once
#include "app/ar/explore/update_explore_event.hpp"
#include "app/ar/scene/throw_ball.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/input/drag_gesture.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The figure in the camera's picture, behind a barrier, and the time ball that the visitor throws at it.
class ExploreRoleItemGui : public BaseComponent {
 public:
  void StartInit(const UpdateExploreEvent& run, Scope& opening);
  void ShowFigure();  // without the barrier
  void WakeUpModel();
  void SetDragValue(bool isDrag) { hand->SetEnabled(isDrag); }
  glm::vec3 Figure() const { return seen_; }  // as the phone sees it
  bool Busy() const { return ball_ || won_; }

  Callback<> Won;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void place(citywalk::Node& thing, glm::vec3 seen, float size) const;
  void pressed();
  void released();
  void fly();
  Task<> hit(Scope& run);
  Task<> comeBack(Scope& run, double pause, const char* sound);

  Ref<citywalk::Node> figure, barrier, handBall, flyingBall, guideExplore;
  Ref<DragGesture> hand;
  Ref<RawImage> roleImage;
  Ref<citywalk::Node> roleName;
  Ref<Label> roleNameText;
  FIELDS(ExploreRoleItemGui, BaseComponent, figure, barrier, handBall, flyingBall, guideExplore, hand,
         roleImage, roleName, roleNameText)

  Scope run_{*this};
  glm::vec3 place_{0, 1, 14}, seen_{0};
  glm::vec2 rest_{0}, from_{0}, before_{0};  // the hand ball's places
  std::optional<ThrownBall> ball_;
  bool won_ = false;
  float idle_ = 0;
  Texture2DCacheTools::Names cachedTextures_;
};

// Where a point's figure stands around a visitor who looks `heading` degrees from north.
glm::vec3 FigurePlace(const std::string& data_param, double longitude, double latitude, double heading);

}  // namespace citywalk
