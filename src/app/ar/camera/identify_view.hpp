#pragma once
#include "app/town/records/explore_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// What a point wants to be found or photographed, before the camera is asked for.
class IdentifyView : public Component {
 public:
  static bool IsFor(const ExploreDto& point);  // others have nothing to compare with
  void Show(const ExploreDto& point, Scope& opening);

  Callback<> Start, Leave;

  void OnCreate() override;

 private:
  Ref<RawImage> imgTip;
  Ref<Label> txtTask, txtName, txtTitle;
  Ref<Node> collectionBtn, closeBtn;
  FIELDS(IdentifyView, Component, imgTip, txtTask, txtName, txtTitle, collectionBtn, closeBtn)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
