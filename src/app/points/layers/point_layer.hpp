#pragma once
#include <map>

#include "app/points/layers/data_point.hpp"

namespace citywalk {

// The markers of one level of the map, by kind.
class PointLayer {
 public:
  explicit PointLayer(int level) : layer(level) {}

  void AddPointItems(PointType kind, const PointItems& items);
  void RemoveAllPointItems(PointType kind);
  void Reset() { items_.clear(); }
  void ResetOutBaseByAdd();  // only what this level always shows stays

  // What is to be drawn, from back to front. A sight at the very spot of an exploration point has no marker
  // of its own: that point's stands for both.
  PointItems GetPointItems();
  // Never one of a group. All kinds of service points count as one.
  SharedPoint GetPointItemById(PlaceType placeType, int itemId) const;

  const int layer;
  std::map<int, std::shared_ptr<DataSite>> dicSites;  // of the last list, by station

 private:
  void mergePoint();

  std::map<PointType, PointItems> items_;
};

}  // namespace citywalk
