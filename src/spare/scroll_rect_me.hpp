#pragma once
#include "host/controls/scroll_area.hpp"

namespace citywalk {

// A scroll area that glides for half a second at the most and then tells where it stopped.
class ScrollRectMe : public ScrollArea {
 public:
  float inertiaMaxTime = 0.5f;
  Event<Node*> OnStopScrollCallback;  // once after each drag
  Event<> stopDrag;                   // when the finger was lifted
  FIELDS(ScrollRectMe, ScrollArea, inertiaMaxTime)

  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  bool OnWheel(const PointerEvent& event, glm::vec2 notches) override;
  void OnLateUpdate() override;

 protected:
  void setContentPosition(glm::vec2 position) override;

 private:
  void restart();
  void stop();

  std::optional<glm::vec2> lastPostion_;
  float scrolledTime_ = 0;  // of accepted movement
  bool stopping_ = false;   // the stop is still to be told
};

}  // namespace citywalk
