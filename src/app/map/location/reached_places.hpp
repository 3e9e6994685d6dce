#pragma once
#include <set>

namespace citywalk {

// Where somebody has been told something. A phone errs by some metres between houses, so a place is reached
// within its radius and left only well outside, and who sits between two gets each thing once.
template <class Place>
class ReachedPlaces {
 public:
  // For each place whenever the position changes. Whether they're there: near enough to reach it, or not gone
  // yet. So many radii away they have left.
  bool Near(const Place& place, double metres, double radius, double leave = 1.5) {
    if (metres >= leave * radius) places_.erase(place);
    return metres < radius || places_.contains(place);
  }
  // False when they haven't left it since
  bool Add(const Place& place) { return places_.insert(place).second; }
  bool Has(const Place& place) const { return places_.contains(place); }
  void Clear() { places_.clear(); }

 private:
  std::set<Place> places_;
};

}  // namespace citywalk
