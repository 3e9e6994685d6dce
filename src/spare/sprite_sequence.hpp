#pragma once
#include "host/drawing/image.hpp"

namespace citywalk {

// Shows pictures one after the other in the node's image, from the first one whenever it is enabled.
class SpriteSequence : public Component {
 public:
  std::vector<SharedPicture> pictures;
  float interval = 0.1f;
  bool loop = true;  // else the last one stays
  FIELDS(SpriteSequence, Component, pictures, interval, loop)

  void OnEnable() override { time_ = 0; }
  void OnUpdate() override;

 private:
  float time_ = 0;
};

}  // namespace citywalk
