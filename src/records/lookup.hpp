#pragma once
#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

namespace citywalk {

// What a map has under this key, or else the last argument.
template <class Map>
typename Map::mapped_type Lookup(const Map& map, const typename Map::key_type& key,
                                 typename Map::mapped_type otherwise = {}) {
  auto found = map.find(key);
  return found == map.end() ? otherwise : found->second;
}

// The first record with this id, or none.
template <class Record>
std::shared_ptr<Record> WithId(const std::vector<std::shared_ptr<Record>>& records, int id) {
  auto found = std::ranges::find_if(records, [id](auto& record) { return record->id == id; });
  return found == records.end() ? nullptr : *found;
}
template <class Record>
std::shared_ptr<Record> WithId(const std::optional<std::vector<std::shared_ptr<Record>>>& records, int id) {
  return records ? WithId(*records, id) : nullptr;
}

}  // namespace citywalk
