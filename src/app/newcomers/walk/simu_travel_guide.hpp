#pragma once
#include "app/guide/arrival/arrival_panel.hpp"
#include "app/newcomers/guides/guide_close_view.hpp"
#include "framework/screens/guide_view_base.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A walk along the town's first line without leaving home: the visitor's marker moves by itself from place to
// place, and at each a step tells what happens there. A tap goes on.
class SimuTravelGuide : public GuideViewBase {
 public:
  void InitGuide(const Args& data) override;
  void SetData(const Args& data) override;
  void CloseGuide() override;

  static float Angle(glm::dvec2 from, glm::dvec2 to);  // from north, whichever side

 private:
  Task<> travel(Scope& walk);
  Task<> show(Ref<Node> step);  // until it is tapped
  void goOn(Ref<Node> step);
  Task<> showLine();
  Task<> slideListTo(float height);
  Task<> walkTo(std::string position);
  Task<> arrive(PopupType kind, int id, Ref<Node> step);
  Task<> search(int exploration);
  static void leaveStation();

  Ref<Node> startPointView, sitePosGuideView, placePointView, treasureView, couponCodeView,
      collectionPopupView, collectionHintView, completeView, winPointView, sampleBar, closeBtn, jumpBtn;
  Ref<GuideCloseView> closeView;
  // The sheet of lines as it will be found on the map: the visitor's own, then what is on one of them
  Ref<Node> bgMask, routeList, routeImage1, routeImage2, listGuideView1, listGuideView2, listGuideView3,
      openBtn;
  Ref<Label> routeName;
  Ref<ItemList> routeStations;
  Ref<RawImage> codeImage;
  Ref<Label> codeText;
  FIELDS(SimuTravelGuide, GuideViewBase, startPointView, sitePosGuideView, placePointView, treasureView,
         couponCodeView, collectionPopupView, collectionHintView, completeView, winPointView, sampleBar,
         closeBtn, jumpBtn, closeView, bgMask, routeList, routeImage1, routeImage2, listGuideView1,
         listGuideView2, listGuideView3, openBtn, routeName, routeStations, codeImage, codeText)
  glm::dvec2 here_{0};
  Task<> travel_;
  std::optional<TaskSource<void>> tapped_;
  Scope walk_{*this};
};

}  // namespace citywalk
