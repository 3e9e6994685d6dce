#pragma once
#include "app/shop/records/food_dto.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Asks how many of a dish are left, as "FineFood_CheckStock"; both answers get that number. A check that
// failed answers with -1.
struct CheckPackageStockEvent {
  int PackageId = 0, BuyNum = 0;
  Callback<int> FailCallabck, SucceedCallabck;
};

// "FineFoodCtrl": checks the stock before an order, and keeps a dish among the visitor's favourites.
class FineFoodCtrl : public ControllerBase {
 public:
  inline static Ref<FineFoodCtrl> Instance;
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
  void OnCreate() override { Instance = this; }

  Task<bool> CollectFood(int id, bool collect);  // whether the server stored it

 private:
  Task<> checkStock(CheckPackageStockEvent wanted);
};

}  // namespace citywalk
