#pragma once
#include "app/common/text_panel.hpp"
#include "framework/screens/base_gui.hpp"
#include "records/awards.hpp"

namespace citywalk {

// A voucher to show at the counter: its code, where and when it counts, and its use after a question. Opened
// with the AwardDto.
class UseAwardGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  void show();
  void send();
  Task<> locate(Scope& opening);
  int city() const;  // 0 when the server names none

  Ref<Label> name, code, hint, notice, address, effectiveTime, availableTime;
  Ref<Node> coupon, location, explainBtn, sendBtn01, used;
  Ref<SheetPanel> sureView;
  Ref<TextPanel> explainView;
  FIELDS(UseAwardGui, BaseGui, name, code, hint, notice, address, effectiveTime, availableTime, coupon,
         location, explainBtn, sendBtn01, used, sureView, explainView)
  AwardDto award_;
  CouponDto coupon_;  // empty when there is none
};

}  // namespace citywalk
