#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Shows none, one and both of its first two children in turn, while it isn't paused.
class TextureFrame : public Component {
 public:
  bool Pause = true;
  float IntervalTime = 0.5f;
  FIELDS(TextureFrame, Component, Pause, IntervalTime)

  void OnStart() override;
  void OnUpdate() override;

 private:
  void show(int count);
  float time_ = 0;
};

// Shows none, one, two and so on of its targets, each step for `Duration` seconds.
class AniFrames : public Component {
 public:
  std::vector<Ref<Node>> Targets;
  float Duration = 0.5f;
  FIELDS(AniFrames, Component, Targets, Duration)

  void OnCreate() override { show(0); }
  void OnUpdate() override;

 private:
  void show(int count);
  float movingTime_ = 0;
  int target_ = 0;
};

// Comes into view up to a second late, so that several do so one after the other.
class PauseObject : public Component {
 public:
  void OnStart() override;
};

}  // namespace citywalk
