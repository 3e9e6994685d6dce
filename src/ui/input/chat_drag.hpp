#pragma once
#include "framework/kernel/args.hpp"
#include "host/input/pointer.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {

// The floating chat button: dragged anywhere within its parent, it slides to the nearer side and stays there
// for the next start too, but never on other buttons. Its first place is the layout's.
class ChatDrag : public Component, public PointerHandler, public DragHandler {
 public:
  inline static Ref<ChatDrag> Instance;
  std::vector<Ref<Node>> columns;  // of other buttons
  FIELDS(ChatDrag, Component, columns)

  void OnCreate() override { Instance = this; }
  void OnStart() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnUpdate() override;

 private:
  void show(const Args& args);
  glm::vec2 edge() const;  // how far it gets from the middle
  glm::vec2 beside(glm::vec2 place) const;

  glm::vec2 offset_{0};             // from the finger
  std::optional<glm::vec2> place_;  // where it was put; none while it's dragged
  glm::vec2 goal_{0};               // where it stands, or slides to
  float top_ = 0;                   // edge().y in the last frame
  Tween slide_;
};

}  // namespace citywalk
