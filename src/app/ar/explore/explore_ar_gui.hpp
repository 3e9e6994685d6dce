#pragma once
#include "app/ar/camera/take_photos_ui.hpp"
#include "app/ar/explore/base_ar_scan_gui.hpp"
#include "app/ar/explore/update_explore_event.hpp"
#include "app/ar/scene/display_date.hpp"
#include "app/ar/scene/explore_result_ui.hpp"
#include "app/ar/scene/explore_role_item_gui.hpp"
#include "assets/texture_2d_cache_tools.hpp"

namespace citywalk {

// Looking for a figure through the camera: [an UpdateExploreEvent]. Its year goes by, then it stands
// somewhere around the visitor.
class ExploreARGui : public BaseArScanGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnLateUpdate() override;
  void OnClose() override;
  Node* BackButton() const override { return close; }

 private:
  Task<> explore(Scope& opening);
  Task<bool> prepare(Scope& opening);  // false: the visitor doesn't want to
  Task<> showYear(Scope& opening);
  void say(const std::string& verdict);  // if there is none, the task
  Task<> identify(Scope& opening, std::uint64_t reference);
  void found(double shownAfter = 0);
  Task<> finish(Scope& opening, double shownAfter, int seconds);
  void askToLeave();
  void leave();
  void showGuide(bool shown);  // for whoever searches for the first time

  Ref<ExploreRoleItemGui> exploreRoleItemGui;
  Ref<DisplayDate> displayDate;
  Ref<Node> close, startEvent, startVoteAnim, brithday, guideArrow, arraw;
  // For a point that wants something recognised, or a photo of it
  Ref<TakePhotosUI> takePhotosUI;
  Ref<ExploreResultUI> resultUI;
  Ref<Node> identifyUI, target;
  Ref<RawImage> sourceImg;
  Ref<Label> recogText;
  FIELDS(ExploreARGui, BaseArScanGui, exploreRoleItemGui, displayDate, close, startEvent, startVoteAnim,
         brithday, guideArrow, arraw, takePhotosUI, resultUI, identifyUI, target, sourceImg, recogText)
  Texture2DCacheTools::Names cachedTextures_;
  UpdateExploreEvent run_;
  bool found_ = false;  // by the visitor
  double begun_ = 0;    // when the search began
  enum { Asked, Stored, Refused } server_ = Asked;
};

}  // namespace citywalk
