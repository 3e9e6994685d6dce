#pragma once
#include "app/rewards/sharing/third_share_gui.hpp"
#include "host/base/rect.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The bar below a picture that can be shared or saved. What is seen of the screen becomes the picture.
//
//   bar->ShotRect = {{90, 408}, {570, 859}};
//   bar->BackAcion = {this, &MyGui::Leave};
class SharePanel : public BaseComponent {
 public:
  Rect ShotRect;                  // in units of the design, from the lower left corner
  std::function<bool()> OnShare;  // false: not now
  Callback<> ShareCallback, ShareFailCallback, ShareCancleCallback;
  Callback<> BackAcion;

  void SetHasReward(bool shown);  // what sharing earns
  void SetReward(const std::string& num) { reward->SetText(num); }

  void OnCreate() override;
  void OnEnable() override { locked_ = false; }

 private:
  using Picture = SharedPicture;
  bool lock();
  Task<> unlockLater();
  Task<> share(SharePlatform platform);
  Task<> save();
  Task<std::string> capture(Picture* picture);

  Ref<Label> reward;
  Ref<Node> rewardView, shareQQBtn, shareWXBtn, downloadBtn, cancle;
  FIELDS(SharePanel, BaseComponent, reward, rewardView, shareQQBtn, shareWXBtn, downloadBtn, cancle)
  bool locked_ = false;  // for a moment after each tap
  Ref<ThirdShareGui> thirdShareGui_;
};

}  // namespace citywalk
