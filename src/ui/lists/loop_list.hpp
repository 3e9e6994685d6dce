#pragma once
#include "host/input/pointer.hpp"
#include "host/stage/tween.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Cards in a row or a column of which one is in view. Behind the last one the first comes again.
class LoopList : public Component, public DragHandler {
 public:
  template <class Records, class Draw>
  void Init(const Records& records, const Draw& draw) {
    rest();
    Records cards = records;
    if (cards.size() == 1) cards.push_back(cards.front());  // there is always one to turn to
    list->Fill(cards, draw);
    start(static_cast<int>(records.size()));
  }

  void DoLeftOrDownMove() { step(1); }  // to the next card
  void DoRightOrUpMove() { step(-1); }  // to the one before
  void ShowButtons(bool shown);
  bool IsMoving() const { return moveTween_.Playing(); }
  int Current() const { return current_; }  // of the records; -1 without any

  Callback<> OnTurn;  // another card comes into view

  Ref<ItemList> list;        // with a layout, the card in view at its left or upper end
  Ref<Node> previous, next;  // buttons, which may be absent
  float moveTime = 0.2f;
  bool vertical = false;  // a column
  FIELDS(LoopList, Component, list, previous, next, moveTime, vertical)

  void OnCreate() override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnDisable() override { rest(); }

 private:
  void start(int count);
  void step(int by);
  void turn(int by);
  void rest();
  void place(float at);

  std::vector<Ref<Node>> cards_;  // from the one in view on
  int current_ = -1, count_ = 0;
  bool passes_ = false;  // the card at that end is on its way out
  Tween moveTween_;
};

}  // namespace citywalk
