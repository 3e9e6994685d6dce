#pragma once

namespace citywalk {

// One link of a ring. A link leaves its ring when it ends, so a list never holds what is gone.
struct Link {
  Link* previous = this;
  Link* next = this;

  Link() = default;
  Link(const Link&) = delete;
  Link& operator=(const Link&) = delete;
  ~Link() { Leave(); }

  bool Alone() const { return next == this; }
  void Leave() {
    previous->next = next;
    next->previous = previous;
    previous = next = this;
  }
  // To the end of the ring that starts at `head`.
  void Join(Link& head) {
    Leave();
    previous = head.previous;
    next = &head;
    previous->next = next->previous = this;
  }
  // All links behind `other` move behind this one, in their order.
  void Take(Link& other) {
    if (other.Alone()) return;
    other.next->previous = previous;
    previous->next = other.next;
    previous = other.previous;
    previous->next = this;
    other.previous = other.next = &other;
  }
};

}  // namespace citywalk
