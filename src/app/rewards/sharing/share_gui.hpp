#pragma once
#include "app/rewards/sharing/share_panel.hpp"
#include "app/town/records/figure_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"

namespace citywalk {

// Printed on pictures to share: where their readers get the app.
class DownloadCode : public Component {
 public:
  void OnStart() override;
};

// On a picture to share: whose it is, and the day.
class UserShareInoView : public Component {
 public:
  Task<> RefreshData();

 private:
  Ref<Label> userNameText, timeText;
  Ref<RawImage> userIcon;
  FIELDS(UserShareInoView, Component, userNameText, timeText, userIcon)
  Scope showing_{*this};
};

// A card as a picture to share: [the card].
class ShareGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

  static Rect ShotRectOf(glm::vec2 frame, glm::vec2 canvas);  // without the frame's rim

 private:
  Task<> createSharePanel();

  Ref<UserShareInoView> userShareInoView;
  Ref<RawImage> shareImage;
  Ref<Label> address, name, brief;
  Ref<Node> shareFrame;
  FIELDS(ShareGui, BaseGui, userShareInoView, shareImage, address, name, brief, shareFrame)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
