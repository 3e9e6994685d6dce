#pragma once
#include <list>
#include <unordered_map>
#include <utility>

namespace citywalk {

// A map that is walked in the order in which its keys were first set. Used like std::map; references to its
// values stay good until they are erased.
template <class K, class V>
class OrderedMap {
  using Entries = std::list<std::pair<const K, V>>;

 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = typename Entries::value_type;
  using iterator = typename Entries::iterator;
  using const_iterator = typename Entries::const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) {
    for (auto& [key, value] : entries) (*this)[key] = value;
  }
  OrderedMap(const OrderedMap& other) : entries_(other.entries_) { index(); }
  OrderedMap(OrderedMap&& other) noexcept { swap(other); }
  OrderedMap& operator=(OrderedMap other) noexcept {
    swap(other);
    return *this;
  }
  void swap(OrderedMap& other) noexcept {
    entries_.swap(other.entries_);
    places_.swap(other.places_);
  }

  V& operator[](const K& key) { return try_emplace(key).first->second; }
  template <class... A>
  std::pair<iterator, bool> try_emplace(const K& key, A&&... value) {
    auto known = places_.find(key);
    if (known != places_.end()) return {known->second, false};
    auto place = entries_.emplace(entries_.end(), std::piecewise_construct, std::forward_as_tuple(key),
                                  std::forward_as_tuple(std::forward<A>(value)...));
    places_.emplace(key, place);
    return {place, true};
  }

  iterator find(const K& key) {
    auto known = places_.find(key);
    return known == places_.end() ? end() : known->second;
  }
  const_iterator find(const K& key) const { return const_cast<OrderedMap&>(*this).find(key); }
  bool contains(const K& key) const { return places_.contains(key); }

  std::size_t erase(const K& key) {
    auto place = find(key);
    if (place == end()) return 0;
    erase(place);
    return 1;
  }
  iterator erase(const_iterator place) {
    places_.erase(place->first);
    return entries_.erase(place);
  }
  void clear() {
    places_.clear();
    entries_.clear();
  }

  std::size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  iterator begin() { return entries_.begin(); }
  iterator end() { return entries_.end(); }
  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries_ == b.entries_; }

 private:
  void index() {
    for (auto place = entries_.begin(); place != entries_.end(); ++place)
      places_.emplace(place->first, place);
  }
  Entries entries_;
  std::unordered_map<K, iterator> places_;
};

}  // namespace citywalk
