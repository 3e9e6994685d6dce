#include "app/shop/owned/self_guide_tour_conten_item.hpp"

#include "app/town/guide_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideTourContenItem);

void SelfGuideTourContenItem::OnCreate() {
  OnTap(*this, *getBtnGo, {this, &SelfGuideTourContenItem::give});
  OnTap(*this, *checkBtnGo,
        {this, [this] { GuiManager::Instance->Open("PackageCodeGui", {item_.user_package_item_id}); }});
  OnTap(
      *this, *useBtnGo,
      {this, [this] {
         GuiManager::Instance->Open("NoticeTextGui", {"使用说明", item_.coupon->coupon_goods->front().desc});
       }});
}

void SelfGuideTourContenItem::SetData(const UserPackageItem& item, const PackageTourRecordDto& package) {
  item_ = item;
  scenicId_ = package.scenic_id;
  std::string name = item.coupon ? item.coupon->name : item.goods ? item.goods->name : "";
  itemName->SetText(name.empty() ? "" : fmt::format(GeneralText::MultipliedFormat, name, item.num));
  auto goods = item.coupon ? item.coupon->coupon_goods : std::nullopt;
  storeView->Show(goods.value_or(std::vector<UserPackageItemCouponGood>()), package);
  refreshView();
}

void SelfGuideTourContenItem::refreshView() {
  bool member = item_.type == UserPackageItemType::Member;
  bool fresh = item_.is_use == UserPackageItemStatus::UnUse;
  auto* goods = item_.coupon && item_.coupon->coupon_goods ? &*item_.coupon->coupon_goods : nullptr;
  bool explained = goods && !goods->empty() && !goods->front().store;
  getBtnGo->SetActive(member && fresh);
  useBtnGo->SetActive(explained);
  stateText->SetText(member && item_.is_use == UserPackageItemStatus::Used
                         ? "已领取"
                         : EnumExtension::GetDescription(item_.is_use));
  stateText->node().SetActive(!fresh);
  checkBtnGo->SetActive(fresh && !member && !explained && item_.haveStore());
  for (auto& mark : {couponUseToggle, goodUseToggle}) {
    mark->node().SetActive((mark == couponUseToggle) == item_.isCoupon());
    mark->SetIsOn(item_.is_use == UserPackageItemStatus::Used);
  }
  explainOnce();
}

// Only over a button that is seen
void SelfGuideTourContenItem::explainOnce() {
  if (checkBtnGo->ActiveInTree() && GuiManager::Instance->GetGuiOpen("PlayToBeUsedGui"))
    GuideCtrl::ShowOnce(*node().GetInParents<BaseGui>(), GuideType::PlayPackage, {checkBtnGo.Get()});
}

void SelfGuideTourContenItem::give() {
  if (!SettingService::Instance->GetRecordBeShared(item_.user_package_item_id)) return openGifts();
  TipManager::Instance->ShowNewPop1(
      {.message = "<size=27>当前套餐好友正在领取中，若使用后，好友将无法领取，确认要使用吗？</size>",
       .title = GeneralText::PopTitle1,
       .okAction = {this, &SelfGuideTourContenItem::openGifts}});
}

void SelfGuideTourContenItem::openGifts() {
  if (!item_.goods) return TipManager::Instance->Toast("未配置商品goods");
  GuiManager::Instance->Open("PackagePresentGui", {item_.user_package_item_id, item_.goods->name, scenicId_});
}

}  // namespace citywalk
