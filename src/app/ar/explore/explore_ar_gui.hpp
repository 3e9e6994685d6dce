#pragma once
#include "app/ar/camera/take_photos_ui.hpp"
#include "app/ar/explore/base_ar_scan_gui.hpp"
#include "app/ar/scene/explore_role_item_gui.hpp"

namespace citywalk {

// Looking for a figure through the camera: [an UpdateExploreEvent]. Its year goes by, then it stands
// somewhere around the visitor.
class ExploreARGui : public BaseArScanGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnUpdate() override;
  void OnClose() override;
  citywalk::Node* BackButton() const override { return close; }

 private:
  Task<> begin(Scope& opening);
  Task<> showYear(Scope& opening);
  Task<> identify(Scope& opening, std::uint64_t reference);
  void found();
  Task<> finish(Scope& opening);
  void askToLeave();

  Ref<ExploreRoleItemGui> scene;
  Ref<citywalk::Node> close, startEvent, guideArrow, arraw;
  std::vector<Ref<Label>> yearNums;
  // For a point that wants something recognised, or a photo of it
  Ref<CameraPicture> cameraView;
  Ref<TakePhotosUI> takePhotosUI;
  Ref<citywalk::Node> identifyUI, target;
  Ref<RawImage> sourceImg;
  Ref<Label> recogText;
  FIELDS(ExploreARGui, BaseArScanGui, scene, close, startEvent, guideArrow, arraw, yearNums, cameraView,
         takePhotosUI, identifyUI, target, sourceImg, recogText)
  Texture2DCacheTools::Names cachedTextures_;
  UpdateExploreEvent run_;
  bool running_ = false, stored_ = false;  // by the server
};

}  // namespace citywalk
