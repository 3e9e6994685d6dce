#pragma once
#include "app/lines/service/line_info.hpp"
#include "framework/screens/guide_view_base.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A walk along the sample's line without leaving home: the visitor's marker moves by itself from place to
// place, and at each a step tells what happens there. A tap goes on.
class SimuTravelGuide : public GuideViewBase {
 public:
  void InitGuide(const Args& data) override;
  void SetData(const Args& data) override;
  void CloseGuide() override;

  static float Angle(glm::dvec2 from, glm::dvec2 to);  // from north, whichever side

 private:
  Task<> travel(Scope& walk);
  Task<> show(Ref<citywalk::Node> step);  // until it is tapped
  Task<> walkTo(glm::dvec2 place);
  Task<> search();
  static void leaveStation();

  Ref<citywalk::Node> startPointView, sitePosGuideView, placePointView, treasureView, couponCodeView,
      collectionPopupView, collectionHintView, completeView, winPointView, jumpBtn;
  Ref<RawImage> codeImage;
  Ref<Label> codeText;
  FIELDS(SimuTravelGuide, GuideViewBase, startPointView, sitePosGuideView, placePointView, treasureView,
         couponCodeView, collectionPopupView, collectionHintView, completeView, winPointView, jumpBtn,
         codeImage, codeText)
  glm::dvec2 here_{0};
  Task<> travel_;
  std::optional<TaskSource<void>> tapped_;
  Scope walk_{*this};
};

}  // namespace citywalk
