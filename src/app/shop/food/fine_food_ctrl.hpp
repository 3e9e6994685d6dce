#pragma once
#include "app/shop/records/food_dto.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// The argument of "FineFood_CheckStock". Each callback gets the stock; -1 when nobody knows it.
struct CheckPackageStockEvent {
  int PackageId = 0, BuyNum = 0;
  Callback<int> FailCallabck, SucceedCallabck;
};

// "FineFoodCtrl": what the pages of food vouchers share.
class FineFoodCtrl : public ControllerBase {
 public:
  inline static Ref<FineFoodCtrl> Instance;

  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
  void OnCreate() override { Instance = this; }

 private:
  Task<> checkStock(CheckPackageStockEvent wanted);
};

}  // namespace citywalk
