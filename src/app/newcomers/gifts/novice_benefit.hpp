#pragma once
#include "app/newcomers/gifts/novice_data.hpp"
#include "app/rewards/sharing/third_share_gui.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

// One award of a benefit.
class NoviceCouponItem : public Component {
 public:
  void SetData(const NoviceAwardsList& award, Scope& filling);

 private:
  Ref<Label> nameText;
  Ref<RawImage> icon;
  FIELDS(NoviceCouponItem, Component, nameText, icon)
  Texture2DCacheTools::Names cachedTextures_;
};

// A benefit in its tab: what it holds, until when, and the button that claims it.
class NoviceBenefit : public BaseComponent {
 public:
  void SetData(const Args& args) override;  // the activity
  void OnCreate() override;

 protected:
  void tapped();
  virtual Routine claim() = 0;  // ends with the page
  virtual std::string claimText() const { return "立即领取"; }
  virtual std::string rules() const { return noviceChild->interpret; }
  void showButton();
  void received();  // and what comes next
  virtual void goOn() {}

  SharedBenefit noviceChild;
  Ref<Label> title, timeText, ruleText;
  Ref<ItemList> content;
  Ref<Node> okBtn, unOkBtn;  // the second one can't be claimed
  Ref<SheetPanel> success;
  Ref<Node> goBtn;
  FIELDS(NoviceBenefit, BaseComponent, title, timeText, ruleText, content, okBtn, unOkBtn, success, goBtn)

 private:
  Routine claiming_;
};

// A pack of coupons, which are shown once more when they have been claimed.
class NoviceCoupons : public NoviceBenefit {
 public:
  void OnCreate() override;

 private:
  Routine claim() override;
};

// An invitation, which leads to the tours.
class NoviceMap : public NoviceBenefit {
 private:
  std::string claimText() const override { return "领取邀请"; }
  Routine claim() override {
    received();
    co_return;
  }
  void goOn() override;
};

// For so many shares; it leads to the vouchers, where the gift is.
class NoviceExperience : public NoviceBenefit {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Routine claim() override;
  std::string claimText() const override;
  std::string rules() const override;
  void goOn() override;
  bool sharedEnough() const;
  Routine share();
  Task<> onShareSuccess();
  Routine claimGift();

  Ref<Node> bottom;  // where the share sheet lies
  FIELDS(NoviceExperience, NoviceBenefit, bottom)
  Ref<ThirdShareGui> thirdShareGui_;
};

}  // namespace citywalk
