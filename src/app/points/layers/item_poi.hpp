#pragma once
#include "app/points/layers/item_point_base.hpp"

namespace citywalk {

// The zooms at which a marker is there: a group gives way to its points when the map comes near.
enum class ShownAt { Always, Far, Near };

// A marker on a level of the map. It stands at its point and keeps its size on the screen, whatever the zoom.
class ItemPoi : public Component {
 public:
  // The look of this point; none when it isn't to be shown.
  Task<Ref<ItemPointBase>> SetItem(SharedPoint data, bool noneClick);

  Rect rect;  // within which it counts as seen
  ShownAt shownAt = ShownAt::Always;
  bool Tag = false;                              // shown also while RePtArea hides what isn't reached yet
  static int GetSiteId(const DataPoint& point);  // of the line's station that it belongs to; 0: none
  const ItemPointBase& Look() const { return *item_; }  // once it has one
  FIELDS(ItemPoi, Component)

 private:
  Ref<ItemPointBase> item_;
};

}  // namespace citywalk
