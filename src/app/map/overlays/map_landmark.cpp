#include "app/map/overlays/map_landmark.hpp"

#include "assets/node_tools.hpp"

namespace citywalk {
HOST_COMPONENT(MapLandmark);

Task<> MapLandmark::InitUI(std::vector<Ref<citywalk::Node>> grounds) {
  _mapGrounds = grounds;
  if (_landmark || grounds.empty()) co_return;
  _landmark = co_await NodeTools::RourseNodeDefault("landmark", grounds.front());
  if (!_landmark) co_return;
  _landmarkScale = _landmark->LocalScale();
  _landmarkPosition = _landmark->LocalPosition();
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
  if (!_landmark || level < 0 || level >= static_cast<int>(_mapGrounds.size()) || !_mapGrounds[level]) return;
  const Fit& fit = kFits[level < static_cast<int>(std::size(kFits)) ? level : 0];
  _landmark->SetParent(*_mapGrounds[level]);
  _landmark->SetLocalPosition(fit.Position);
  _landmark->SetScale(fit.Scale);
}

void MapLandmark::Scale(float scale) {
  if (!_landmark) return;
  _landmark->SetLocalScale(_landmarkScale * scale);
  _landmark->SetLocalPosition(_landmarkPosition * scale);
}

}  // namespace citywalk
