#include "app/shop/food/fine_food_ctrl.hpp"

#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(FineFoodCtrl);

AnyValue FineFoodCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::FineFood_CheckStock) checkStock(args.Need<CheckPackageStockEvent>(0));
  return {};
}

// A record without its id didn't come: that says nothing about the stock.
Task<> FineFoodCtrl::checkStock(CheckPackageStockEvent wanted) {
  auto food = co_await SelfGuideTourService::Instance->GetFoodDetailById(wanted.PackageId);
  if (food.id == 0) {
    TipManager::Instance->Toast(GeneralText::NetFailTip);
    co_return wanted.FailCallabck(-1);
  }
  if (food.stock >= wanted.BuyNum && food.stock > 0) co_return wanted.SucceedCallabck(food.stock);
  TipManager::Instance->Toast(food.stock == 0 ? "已售罄" : "库存不足");
  if (food.stock == 0) PostNotification(NotificationName::FineFood_HasNoStock, {food.id});
  wanted.FailCallabck(food.stock);
}

}  // namespace citywalk
