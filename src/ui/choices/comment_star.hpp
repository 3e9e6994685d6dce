#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// A rating. Its stars are named "1", "2" and so on; the first child of each is its filled mark.
class CommentStar : public Component {
 public:
  void InitStar();  // for rating by taps
  void SetStar(int n);
  int GetStar() const { return index_ + 1; }

  std::vector<Ref<Node>> Stars;
  FIELDS(CommentStar, Component, Stars)

 private:
  void tapped(Node* star);
  void show();
  int index_ = -1;
};

}  // namespace citywalk
