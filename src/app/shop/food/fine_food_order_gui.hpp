#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"
#include "ui/choices/add_num_ctr.hpp"

namespace citywalk {

// What is to be ordered, as the dish's page hands it on.
struct FoodOrderDto {
  int id = 0;
  std::string name, image;
  float price = 0;
  int buyNum = 1, maxNum = 0;
  double BuyPrice() const;  // of all, to the fen
};

// How many of a dish, and the order. Opened with the FoodOrderDto.
class FineFoodOrderGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void submit();
  void askToAgree();
  void tooFew(int stock);
  Task<> placeOrder(Scope& opening);
  void showTotal();

  Ref<Image> packageIcon;
  Ref<Label> tourName, price, totalMoney;
  Ref<AddNumCtr> packageNumInput;
  Ref<Toggle> protocolToggle;
  FIELDS(FineFoodOrderGui, BaseGui, packageIcon, tourName, price, totalMoney, packageNumInput, protocolToggle)
  FoodOrderDto foodOrderDto;
  bool onGeneral = false;  // an order is under way
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
