#pragma once
#include <memory>
#include <utility>

namespace citywalk {

// Something that is on as long as anybody holds it: a touch block, a busy indicator. Whoever raises it keeps
// the Hold, which lowers it on every way out.
class Counter {
 public:
  class [[nodiscard]] Hold {
   public:
    Hold() = default;
    Hold(Hold&&) = default;
    Hold& operator=(Hold&& other) {
      Release();
      count_ = std::move(other.count_);
      return *this;
    }
    ~Hold() { Release(); }
    bool Held() const { return !count_.expired(); }
    void Release() {
      if (auto count = std::exchange(count_, {}).lock()) --*count;
    }

   private:
    friend class Counter;
    std::weak_ptr<int> count_;
  };

  Hold Raise() {
    Hold hold;
    hold.count_ = count_;
    ++*count_;
    return hold;
  }
  bool Raised() const { return *count_ > 0; }
  int Count() const { return *count_; }

 private:
  std::shared_ptr<int> count_ = std::make_shared<int>(0);
};

}  // namespace citywalk
