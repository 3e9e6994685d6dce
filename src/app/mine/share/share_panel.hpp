#pragma once
#include "framework/screens/base_component.hpp"
#include "host/device/device.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The bar under a picture that can be shared: to two social apps or into the phone's gallery. It captures a
// part of the screen.
class SharePanel : public BaseComponent {
 public:
  Rect ShotRect;  // in units of the design, from the lower left corner
  Callback<> ShareCallback, ShareFailCallback, BackAcion;
  void SetReward(const std::string& num);  // what sharing earns; nothing hides the strip

  void OnCreate() override;

 private:
  Task<> share(SocialApps::App target);
  Task<> save();
  Task<std::string> capture(SharedPicture* picture);
  Task<bool> mayKeep();
  bool lock();

  Ref<citywalk::Node> shareWXBtn, shareQQBtn, downloadBtn, cancle, rewardView;
  Ref<Label> reward;
  FIELDS(SharePanel, BaseComponent, shareWXBtn, shareQQBtn, downloadBtn, cancle, rewardView, reward)
  double lockedUntil_ = 0;
};

// Who shares a picture, and when; printed on it.
class UserShareInoView : public Component {
 public:
  Task<> RefreshData();

 private:
  Ref<Label> UserNameText, TimeText;
  Ref<Image> UserIcon;
  FIELDS(UserShareInoView, Component, UserNameText, TimeText, UserIcon)
};

}  // namespace citywalk
