#pragma once
#include "app/rewards/awards/cd_key_panel.hpp"
#include "framework/screens/base_gui.hpp"
#include "records/goods.hpp"

namespace citywalk {

// An order has been paid: [what was bought, the order's number]. Its codes, and the way to their use.
class PackageApplyBackGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void use();

  Ref<CdKeyPanel> cdKeyPanel;
  Ref<Node> tipsText;  // in its place without codes
  Ref<Label> phone;
  FIELDS(PackageApplyBackGui, BaseGui, cdKeyPanel, tipsText, phone)
};

}  // namespace citywalk
