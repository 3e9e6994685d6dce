#include "ui/lists/loop_list.hpp"

#include "framework/screens/on_tap.hpp"
#include "host/layout/arranger.hpp"

namespace citywalk {
HOST_COMPONENT(LoopList);

void LoopList::OnCreate() {
  if (previous) OnTap(*this, *previous, {this, &LoopList::DoRightOrUpMove});
  if (next) OnTap(*this, *next, {this, &LoopList::DoLeftOrDownMove});
}

void LoopList::ShowButtons(bool shown) {
  for (auto& button : {previous, next})
    if (button) button->SetActive(shown && count_ > 1);
}

void LoopList::start(int count) {
  count_ = count;
  ShowButtons(true);
  current_ = count == 0 ? -1 : 0;
  cards_.clear();
  for (auto& card : list->GetItemList()) {
    card->SetLast();
    if (card->ActiveSelf()) cards_.push_back(card);
  }
}

void LoopList::place(float at) {
  glm::vec2 position = list->node().AnchoredPosition();
  position[vertical] = at;
  list->node().SetAnchoredPosition(position);
}

// The row is always at rest where it starts: a card that has gone by moves to its other end.
void LoopList::step(int by) {
  if (IsMoving() || count_ == 0) return;
  LayOutNow(list->node());
  float away = (cards_[0]->AnchoredPosition() - cards_[1]->AnchoredPosition())[vertical];
  current_ = (current_ + by + count_) % count_;
  if (by < 0) turn(by);
  passes_ = by > 0;
  place(by < 0 ? away : 0);
  moveTween_ = (vertical ? AnchorYTo : AnchorXTo)(list->node(), by < 0 ? 0 : away, moveTime);
  moveTween_.OnComplete({this, &LoopList::rest});
  OnTurn();
}

void LoopList::OnEndDrag(const PointerEvent& event) {
  constexpr float kMeant = 40;
  glm::vec2 way = event.Position - event.PressPosition;
  if (std::abs(way[vertical]) >= std::max(kMeant, std::abs(way[!vertical])))
    step((way[vertical] < 0) != vertical ? 1 : -1);
}

void LoopList::turn(int by) {
  by > 0 ? cards_.front()->SetLast() : cards_.back()->SetFirst();
  std::ranges::rotate(cards_, by > 0 ? cards_.begin() + 1 : cards_.end() - 1);
}

void LoopList::rest() {
  moveTween_.Kill();
  if (!list) return;
  if (std::exchange(passes_, false)) turn(1);
  place(0);
}

}  // namespace citywalk
