#include "ui/choices/comment_star.hpp"

#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(CommentStar);

void CommentStar::InitStar() {
  for (auto& star : Stars) EventTriggerListener::Get(*star).OnClick.Add(this, &CommentStar::tapped);
  index_ = -1;
  show();
}

void CommentStar::tapped(Node* star) { SetStar(static_cast<int>(ParseWhole(star->Name()).value_or(0))); }

void CommentStar::SetStar(int n) {
  index_ = n - 1;
  show();
}

void CommentStar::show() {
  for (int i = 0; i < static_cast<int>(Stars.size()); ++i)
    if (auto* mark = Stars[i]->Child(0)) mark->SetActive(i <= index_);
}

}  // namespace citywalk
