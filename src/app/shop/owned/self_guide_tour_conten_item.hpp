#pragma once
#include "app/shop/owned/self_guide_store_view.hpp"
#include "host/controls/toggle.hpp"

namespace citywalk {

// Something that a bought package contains: its state, its codes, and where it is redeemed.
class SelfGuideTourContenItem : public Component {
 public:
  void SetData(const UserPackageItem& item, const PackageTourRecordDto& package);

  void OnCreate() override;

 private:
  void refreshView();
  void explainOnce();
  void give();
  void openGifts();

  Ref<Label> itemName, stateText;
  Ref<Node> getBtnGo, checkBtnGo, useBtnGo;
  Ref<Toggle> couponUseToggle, goodUseToggle;  // what it is; on once it's used
  Ref<SelfGuideStoreView> storeView;
  FIELDS(SelfGuideTourContenItem, Component, itemName, stateText, getBtnGo, checkBtnGo, useBtnGo,
         couponUseToggle, goodUseToggle, storeView)
  UserPackageItem item_;
  int scenicId_ = 0;
};

}  // namespace citywalk
