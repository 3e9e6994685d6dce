#pragma once
#include "app/points/layers/click_poi_dto.hpp"
#include "app/points/layers/data_point.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Of a group: where a tap on it leads.
std::string NextPos(const TogetherDto& group);
ClickPoiDto ClickTogether(PointType kind, const TogetherDto& group);

// How a point looks on the map. A layout for each kind stands in the marker's node, which is at the place of
// the point. A tap asks the map to show the point.
class ItemPointBase : public BaseComponent {
 public:
  void SetPoint(SharedPoint point, bool ignoresTaps);
  virtual void InitData() = 0;  // the look, from the records
  Rect GetRect() const;         // within which it counts as seen, in pixels of the level

 protected:
  virtual std::string posInMapUI() const = 0;  // "x,y" on the map's first level
  virtual ClickPoiDto click() = 0;
  // Where no nearer level takes a group apart, its points open one after the other.
  template <class Record>
  ClickPoiDto clickTogether(PointType kind, const TogetherDto& group,
                            const std::vector<std::shared_ptr<Record>>& points,
                            std::shared_ptr<Record> ClickPoiDto::*opens) {
    ClickPoiDto click = ClickTogether(kind, group);
    if (isLast(group)) click.*opens = points[next_++ % points.size()];
    return click;
  }
  void setIcon(Ref<RawImage> image, std::string iconName);
  template <class Data>
  Data& point() const {
    return static_cast<Data&>(*point_);
  }
  citywalk::Node& marker() const { return *node().Parent(); }

 private:
  void updatePos();
  void onClick();
  Task<> showIcon(Ref<RawImage> image, std::string iconName);

  static bool isLast(const TogetherDto& group);

  SharedPoint point_;
  size_t next_ = 0;  // of the group
  bool noneClick_ = false;
};

}  // namespace citywalk
