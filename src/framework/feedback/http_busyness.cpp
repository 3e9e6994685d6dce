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
  if (!AboutMap(args) || !std::exchange(map_, true)) raise(args);
}

void HttpBusyness::BusynessCountDescending(const Args& args) {
  if (!AboutMap(args) || std::exchange(map_, false)) lower(args, AboutMap(args));
}

void HttpBusyness::raise(const Args& args) {
  lasting_ += Lasting(args);
  ++count_;
  onBusynessStart(args);
}

void HttpBusyness::lower(const Args& args, bool lasting) {
  lasting_ = std::max(lasting_ - lasting, 0);
  if (--count_ >= 1) return;
  end(args);
}

void HttpBusyness::GiveUp() {
  ++given_up_;
  end({});
}

void HttpBusyness::end(const Args& args) {
  count_ = lasting_ = 0;
  map_ = false;
  onBusynessEnd(args);
}

}  // namespace citywalk
