#include "framework/http_busyness.hpp"

namespace citywalk {

HttpBusyness& HttpBusyness::GetInstance() {
  static HttpBusyness instance;
  return instance;
}

void HttpBusyness::BusynessCountIncrement(const Args& args) {
  if (++count_ >= 1) onBusynessStart(args);
}

void HttpBusyness::BusynessCountDescending(const Args& args) {
  if (--count_ >= 1) return;
  count_ = 0;
  onBusynessEnd(args);
}

}  // namespace citywalk
