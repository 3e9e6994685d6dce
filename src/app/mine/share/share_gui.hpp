#pragma once
#include "app/ar/explore/figure_dto.hpp"
#include "app/mine/share/share_panel.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// A card as a picture to share. Opened with it.
class ShareGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

  // What is captured of a frame of this size, which stands above the middle of the canvas
  static Rect ShotOf(glm::vec2 frame, glm::vec2 canvas);

 private:
  Task<> tell();

  Ref<UserShareInoView> userShareInoView;
  Ref<SharePanel> bottom;
  Ref<citywalk::Node> shareFrame;
  Ref<Image> shareImage;
  Ref<Label> address, cardName, brief;
  FIELDS(ShareGui, BaseGui, userShareInoView, bottom, shareFrame, shareImage, address, cardName, brief)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
