#include "app/map/overlays/map_landmark.hpp"

#include "assets/node_tools.hpp"

namespace citywalk {
HOST_COMPONENT(MapLandmark);

Task<> MapLandmark::InitUI(std::vector<Ref<citywalk::Node>> grounds) {
  _mapGrounds_ = grounds;
  if (_landmark_ || grounds.empty()) co_return;
  _landmark_ = co_await NodeTools::RourseNodeDefault("landmark", grounds.front());
  if (!_landmark_) co_return;
  _landmarkScale_ = _landmark_->LocalScale();
  _landmarkPosition_ = _landmark_->LocalPosition();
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
  if (!_landmark_ || level < 0 || level >= static_cast<int>(_mapGrounds_.size()) || !_mapGrounds_[level])
    return;
  const Fit& fit = kFits[level < static_cast<int>(std::size(kFits)) ? level : 0];
  _landmark_->SetParent(*_mapGrounds_[level]);
  _landmark_->SetLocalPosition(fit.Position);
  _landmark_->SetScale(fit.Scale);
}

void MapLandmark::Scale(float scale) {
  if (!_landmark_) return;
  _landmark_->SetLocalScale(_landmarkScale_ * scale);
  _landmark_->SetLocalPosition(_landmarkPosition_ * scale);
}

}  // namespace citywalk
