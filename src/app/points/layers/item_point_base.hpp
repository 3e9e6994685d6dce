#pragma once
#include "app/points/layers/data_point.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Of a group: where it stands, and where a tap on it leads. What no nearer level takes apart falls apart on
// the last one, around the middle of its points.
std::string NextPos(const TogetherDto& group);
ClickPoiDto ClickTogether(PointType kind, const TogetherDto& group,
                          const std::vector<const PointBaseDto*>& points);
template <class Record>
ClickPoiDto ClickTogether(PointType kind, const TogetherDto& group,
                          const std::vector<std::shared_ptr<Record>>& points) {
  std::vector<const PointBaseDto*> all;
  for (auto& point : points) all.push_back(point.get());
  return ClickTogether(kind, group, all);
}

// How a point looks on the map. A layout for each kind stands in the marker's node, which is at the place of
// the point. A tap asks the map to show the point.
class ItemPointBase : public BaseComponent {
 public:
  void SetPoint(SharedPoint point, bool ignoresTaps);
  virtual void InitData() = 0;  // the look, from the records
  Rect GetRect() const;         // within which it counts as seen, in pixels of the level

  // Shows of its words those for which there is room. A place is in units of the screen, from its point; on
  // the overview, the level without markers, from the map's middle.
  using Room = std::function<bool(const Rect& place)>;
  static inline const Room NoRoom = [](const Rect&) { return false; };
  virtual void Say(const Room& room) const;
  virtual void SayOnOverview(const Room&) const {}
  int Rank() const;  // the higher, the more it gives way to others

 protected:
  virtual std::string posInMapUI() const = 0;  // "x,y" on the map's first level
  virtual ClickPoiDto click() = 0;
  void onClick();
  static void say(const Label& words, const Room& room);  // on their plate
  void setIcon(Ref<RawImage> image, std::string iconName);
  template <class Data>
  Data& point() const {
    return static_cast<Data&>(*point_);
  }
  Node& marker() const { return *node().Parent(); }

  Ref<Label> name;
  FIELDS(ItemPointBase, BaseComponent, name)

 private:
  void updatePos();
  Task<> showIcon(Ref<RawImage> image, std::string iconName);

  SharedPoint point_;
  bool noneClick_ = false;
};

}  // namespace citywalk
