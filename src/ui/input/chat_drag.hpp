#pragma once
#include "framework/kernel/args.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// The floating chat button: dragged anywhere within its parent, it slides to the nearer side and stays there
// for the next start too. Its first place is the layout's.
class ChatDrag : public Component, public PointerHandler, public DragHandler {
 public:
  inline static Ref<ChatDrag> Instance;
  FIELDS(ChatDrag, Component)

  void OnCreate() override { Instance = this; }
  void OnStart() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  void slide();
  void show(const Args& args);

  glm::vec2 offset_{0};                     // from the finger
  float heightDelta_ = 0, widthDelta_ = 0;  // the highest y; x at the left edge
};

}  // namespace citywalk
