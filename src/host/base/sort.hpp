#pragma once
#include <algorithm>
#include <functional>

namespace citywalk {

// As std::ranges::stable_sort, which clang warns of with this standard library. Made for lists that people
// read.
template <class List, class Compare = std::ranges::less, class Key = std::identity>
void StableSort(List& list, Compare compare = {}, Key key = {}) {
  for (auto next = list.begin(); next != list.end(); ++next)
    std::rotate(std::ranges::upper_bound(list.begin(), next, std::invoke(key, *next), compare, key), next,
                std::next(next));
}

}  // namespace citywalk
