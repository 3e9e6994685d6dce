#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/choices/add_num_ctr.hpp"

namespace citywalk {

// What is about to be ordered.
struct FoodOrderDto {
  int id = 0;
  std::string name, image, place;  // `place`: where it is eaten
  float price = 0;
  int buyNum = 1, maxNum = 0;
  std::string BuyPrice() const;  // of all, to the fen
};

// Confirms the order of a food voucher: [FoodOrderDto].
class FineFoodOrderGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override { ordering_.reset(); }

 private:
  void submit();
  void askForAgreement();
  void tooLittle(int stock);
  Task<> order();
  void showTotal();

  Ref<RawImage> packageIcon;
  Ref<Label> tourName, place, price, totalMoney;
  Ref<AddNumCtr> packageNumInput;
  Ref<Toggle> protocolToggle;
  FIELDS(FineFoodOrderGui, BaseGui, packageIcon, tourName, place, price, totalMoney, packageNumInput,
         protocolToggle)
  FoodOrderDto order_;
  std::optional<BusyHold> ordering_;  // from the tap until the answer
  int openings_ = 0;                  // so far: a late answer belongs to its own
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
