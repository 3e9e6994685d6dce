#include "app/ar/cards/figure_effect_item.hpp"

#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(FigureEffectItem);

void FigureEffectItem::show(Node* phase) {
  for (auto& each : {moveGo, endGo}) each->SetActive(each.Get() == phase);
}

void FigureEffectItem::PlayMove() {
  node().SetActive(true);
  show(moveGo);
}

Task<> FigureEffectItem::PlayEnd() {
  show(endGo);
  co_await Seconds(0.8);
  show(nullptr);
}

}  // namespace citywalk
