#include "app/map/overlays/map_landmark.hpp"

#include "assets/node_tools.hpp"

namespace citywalk {
HOST_COMPONENT(MapLandmark);

Task<> MapLandmark::InitUI(std::vector<Ref<Node>> grounds) {
  mapGrounds_ = grounds;
  if (landmark_ || grounds.empty()) co_return;
  landmark_ = co_await NodeTools::RourseNodeDefault("landmark", grounds.front());
  if (!landmark_) co_return;
  landmarkScale_ = landmark_->LocalScale();
  landmarkPosition_ = landmark_->LocalPosition();
}

void MapLandmark::ChangeLandmark(int level) {
  struct Fit {
    glm::vec3 Position;
    float Scale;
  };
  static constexpr Fit kFits[] = {{{88, -73, 21}, 9.25f},
                                  {{269.7f, -222, 64.1f}, 28.3f},
                                  {{672, -557, 152}, 71},
                                  {{949, -793, 210.2f}, 100}};
  if (!landmark_ || level < 0 || level >= static_cast<int>(mapGrounds_.size()) || !mapGrounds_[level]) return;
  const Fit& fit = kFits[level < static_cast<int>(std::size(kFits)) ? level : 0];
  landmark_->SetParent(*mapGrounds_[level]);
  landmark_->SetLocalPosition(fit.Position);
  landmark_->SetScale(fit.Scale);
}

void MapLandmark::Scale(float scale) {
  if (!landmark_) return;
  landmark_->SetLocalScale(landmarkScale_ * scale);
  landmark_->SetLocalPosition(landmarkPosition_ * scale);
}

}  // namespace citywalk
