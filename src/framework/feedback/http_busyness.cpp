#include "framework/feedback/http_busyness.hpp"

namespace citywalk {
namespace {

bool AboutMap(const Args& args) { return args.Get<BusyType>(1, BusyType::None) == BusyType::Map; }

}  // namespace

HttpBusyness& HttpBusyness::GetInstance() {
  static HttpBusyness instance;
  return instance;
}

void HttpBusyness::BusynessCountIncrement(const Args& args) {
  if (AboutMap(args) && std::exchange(map_, true)) return;
  if (++count_ >= 1) onBusynessStart(args);
}

void HttpBusyness::BusynessCountDescending(const Args& args) {
  if (AboutMap(args) && !std::exchange(map_, false)) return;
  if (--count_ >= 1) return;
  count_ = 0;
  map_ = false;
  onBusynessEnd(args);
}

}  // namespace citywalk
