#pragma once
#include "app/shop/records/package_tour_dto.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The bar below a package's page: its price, the heart, customer service, and the button to buy it.
class SelfGuideBottomView : public Component {
 public:
  void RefreshView(const PackageTourInfoDto& info);
  void RefreshPrice(const PackageTourInfoDto& variant);
  void RefreshStock() { stockBtn->SetActive(true); }  // there are none left

  void OnCreate() override;

 private:
  void showPrice(float price, const std::string& market);
  void buyTour();
  Task<> collect(bool on);

  Ref<Label> buyMoney, oldMoney;
  Ref<Node> buyBtn, phoneBtn, unBuyBtnGo, stockBtn;
  Ref<Toggle> collectToggle;
  FIELDS(SelfGuideBottomView, Component, buyMoney, oldMoney, buyBtn, phoneBtn, unBuyBtnGo, stockBtn,
         collectToggle)
  int id_ = 0;
};

}  // namespace citywalk
