#pragma once
#include "host/base/ordered_map.hpp"

namespace citywalk {

// The latest that are no more than so many bytes together stay.
template <class Key, class Kept, class Bytes>
void DropOldest(OrderedMap<Key, Kept>& all, size_t most, Bytes bytes) {
  size_t held = 0;
  for (auto& [key, kept] : all) held += bytes(kept);
  for (; held > most; all.erase(all.begin())) held -= bytes(all.begin()->second);
}

}  // namespace citywalk
