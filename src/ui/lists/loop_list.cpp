#include "ui/lists/loop_list.hpp"

#include "framework/screens/on_tap.hpp"
#include "host/layout/arranger.hpp"

namespace citywalk {
HOST_COMPONENT(LoopList);

void LoopList::OnCreate() {
  if (previous) OnTap(*this, *previous, {this, &LoopList::DoRightOrUpMove});
  if (next) OnTap(*this, *next, {this, &LoopList::DoLeftOrDownMove});
}

void LoopList::start(int count) {
  for (auto& button : {previous, next})
    if (button) button->SetActive(count > 1);
  count_ = count;
  current_ = count == 0 ? -1 : 0;
  cards_.clear();
  for (auto& card : list->GetItemList()) {
    card->SetLast();
    if (card->ActiveSelf()) cards_.push_back(card);
  }
}

// The row is always at rest where it starts: a card that has gone by moves to its other end.
void LoopList::step(int by) {
  if (IsMoving() || count_ == 0) return;
  LayOutNow(list->node());
  float width = cards_[1]->AnchoredPosition().x - cards_[0]->AnchoredPosition().x;
  current_ = (current_ + by + count_) % count_;
  if (by < 0) turn(by);
  passes_ = by > 0;
  list->node().SetAnchoredPosition({by < 0 ? -width : 0, list->node().AnchoredPosition().y});
  moveTween_ = AnchorXTo(list->node(), by < 0 ? 0 : -width, moveTime);
  moveTween_.OnComplete({this, &LoopList::rest});
  OnTurn();
}

void LoopList::OnEndDrag(const PointerEvent& event) {
  constexpr float kMeant = 40;
  float way = event.Position.x - event.PressPosition.x;
  if (std::abs(way) >= kMeant) step(way < 0 ? 1 : -1);
}

void LoopList::turn(int by) {
  by > 0 ? cards_.front()->SetLast() : cards_.back()->SetFirst();
  std::ranges::rotate(cards_, by > 0 ? cards_.begin() + 1 : cards_.end() - 1);
}

void LoopList::rest() {
  moveTween_.Kill();
  if (!list) return;
  if (std::exchange(passes_, false)) turn(1);
  list->node().SetAnchoredPosition({0, list->node().AnchoredPosition().y});
}

}  // namespace citywalk
