#pragma once
#include <memory>
#include <utility>

#include "host/base/event.hpp"

namespace citywalk {

// Something that is on as long as anybody holds it: a touch block, a busy indicator. Whoever raises it keeps
// the Hold, which lowers it on every way out.
class Counter {
  struct State {
    int count = 0;
    Event<bool> changed;
    void add(int by) {
      bool before = count > 0;
      count += by;
      if (before != (count > 0)) changed(count > 0);
    }
  };

 public:
  class [[nodiscard]] Hold {
   public:
    Hold() = default;
    Hold(Hold&&) = default;
    Hold& operator=(Hold&& other) {
      Release();
      state_ = std::move(other.state_);
      return *this;
    }
    ~Hold() { Release(); }
    bool Held() const { return !state_.expired(); }
    void Release() {
      if (auto state = std::exchange(state_, {}).lock()) state->add(-1);
    }

   private:
    friend class Counter;
    std::weak_ptr<State> state_;
  };

  Hold Raise() {
    Hold hold;
    hold.state_ = state_;
    state_->add(1);
    return hold;
  }
  bool Raised() const { return state_->count > 0; }
  int Count() const { return state_->count; }
  // Told when the first raises it and when the last lets go.
  Event<bool>& Changed() { return state_->changed; }

 private:
  std::shared_ptr<State> state_ = std::make_shared<State>();
};

}  // namespace citywalk
