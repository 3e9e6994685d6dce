#pragma once
#include <optional>

#include "host/host.hpp"

namespace citywalk {

// Tells the second press of the back key from the first: only two within two seconds leave the app.
class SecondPress {
 public:
  bool operator()() {
    auto now = host().Clock.Today();
    bool second = first_ && now - *first_ <= std::chrono::seconds(2);
    first_ = second ? std::nullopt : std::optional(now);
    return second;
  }

 private:
  std::optional<Clock::Date> first_;
};

}  // namespace citywalk
