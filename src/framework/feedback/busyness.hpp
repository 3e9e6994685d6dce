#pragma once
#include "framework/feedback/http_busyness.hpp"
#include "framework/kernel/timer.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The busy indicator. It shows after a delay, so that quick work doesn't make it flash, and goes when it has
// been up for 15 seconds, so that slow work doesn't hold the visitor up.
class Busyness : public BaseComponent {
 public:
  void AppearStart(const Args& args);
  void AppearEnd(const Args& args);
  Callback<> OverTimeAction;

  void OnCreate() override;
  void OnDisable() override { RemoveTimer(); }

 private:
  void read(const Args& args, float& seconds);
  Task<> later(float seconds, bool shown);
  void show(bool shown);
  void LoadBusyType();
  void AddTimer();
  void OnOverTimeAction();
  void RemoveTimer();

  Ref<Node> bg, iconBG;
  Ref<Label> loadLabel;
  FIELDS(Busyness, BaseComponent, bg, iconBG, loadLabel)
  float buzyAppearTime_ = 1, buzyCloseTime_ = 0;
  BusyType busyType_ = BusyType::None;
  Ref<Timer> timer_;
  Task<> change_;
};

}  // namespace citywalk
