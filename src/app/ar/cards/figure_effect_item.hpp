#pragma once
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// Plays over the place of a card that has just been won: first while it waits, then while it is revealed.
class FigureEffectItem : public Component {
 public:
  void PlayMove();
  Task<> PlayEnd();
  void Stop() { show(nullptr); }

  void OnDisable() override { Stop(); }

 private:
  void show(Node* phase);

  Ref<Node> moveGo, endGo;
  FIELDS(FigureEffectItem, Component, moveGo, endGo)
};

}  // namespace citywalk
