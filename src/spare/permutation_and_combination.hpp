#pragma once
#include <utility>
#include <vector>

namespace citywalk {

// All orders and choices of a list's elements. Empty when there is nothing to choose from.
template <class T>
class PermutationAndCombination {
 public:
  using List = std::vector<T>;

  // Every order of the elements from startIndex to endIndex, the others in their places
  static std::vector<List> GetPermutation(List t, int startIndex, int endIndex) {
    std::vector<List> orders;
    if (startIndex >= 0 && endIndex < static_cast<int>(t.size())) Permute(t, startIndex, endIndex, orders);
    return orders;
  }
  static std::vector<List> GetPermutation(const List& t) {
    return GetPermutation(t, 0, static_cast<int>(t.size()) - 1);
  }
  // Every order of every choice of n elements
  static std::vector<List> GetPermutation(const List& t, int n) {
    std::vector<List> orders;
    for (auto& choice : GetCombination(t, n))
      for (auto& order : GetPermutation(choice)) orders.push_back(order);
    return orders;
  }
  // Every choice of n elements in the order of the list
  static std::vector<List> GetCombination(const List& t, int n) {
    std::vector<List> choices;
    if (n <= static_cast<int>(t.size())) Choose(t, static_cast<int>(t.size()), n, {}, choices);
    return choices;
  }
  static void Swap(T& a, T& b) { std::swap(a, b); }

 private:
  static void Permute(List& t, int start, int end, std::vector<List>& orders) {
    if (start >= end) return orders.push_back(t);
    for (int i = start; i <= end; ++i) {
      std::swap(t[start], t[i]);
      Permute(t, start + 1, end, orders);
      std::swap(t[start], t[i]);
    }
  }
  // `chosen` holds the last places already; `n` are still to be filled from the first `count` elements.
  static void Choose(const List& t, int count, int n, const List& chosen, std::vector<List>& choices) {
    if (n <= 0) return choices.push_back(chosen);
    for (int i = count - 1; i >= n - 1; --i) {
      List more{t[i]};
      more.insert(more.end(), chosen.begin(), chosen.end());
      Choose(t, i, n - 1, more, choices);
    }
  }
};

}  // namespace citywalk
