#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Reaches down to the end of its content, which may scroll, but never lower than the layout says. `rest` is
// what stands above and below the content.
class CardFitter : public Component {
 public:
  Ref<Node> content;
  float rest = 0;
  FIELDS(CardFitter, Component, content, rest)

  void OnCreate() override { lowest_ = node().OffsetMin().y; }
  void OnLateUpdate() override;

 private:
  float lowest_ = 0;
};

}  // namespace citywalk
