#pragma once
#include "host/text/label.hpp"

namespace citywalk {

class PoiBaseView;

// For whoever can't be located at a point: arrives there, at most once in ten minutes.
class VirtualArriveBtn : public Component {
 public:
  void SetIsComplete(bool isComplete, PoiBaseView* view);  // of the point; then there is no button

 private:
  void toPoint();
  void arrive();

  Ref<Label> arriveText;
  FIELDS(VirtualArriveBtn, Component, arriveText)
  Ref<PoiBaseView> poiBaseView_;
};

}  // namespace citywalk
