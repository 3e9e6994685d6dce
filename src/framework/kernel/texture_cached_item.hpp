#pragma once
#include <map>

#include "host/drawing/picture.hpp"

namespace citywalk {

// A picture of the resource server that screens share while they show it. The kernel holds them by name and
// lets go of one when the time after its release is over; whoever still shows it keeps it.
struct TextureCachedItem {
  enum class State { Loading = 0, Loaded = 1'000'000, Released = 10'000'001 };
  State state = State::Loading;
  float time = 0;  // seconds that a released one stays
  SharedPicture texture;
  std::string address;  // that the texture was loaded from: a name may stand for several sizes
};
using TextureCachedItems = std::map<std::string, TextureCachedItem>;

}  // namespace citywalk
