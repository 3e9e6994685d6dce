#include "app/shop/food/fine_food_order_gui.hpp"

#include "app/common/book_protocal_gui.hpp"
#include "app/shop/food/fine_food_ctrl.hpp"
#include "app/shop/service/order_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(FineFoodOrderGui);

double FoodOrderDto::BuyPrice() const { return std::round(static_cast<double>(price) * buyNum * 100) / 100; }

void FineFoodOrderGui::Init() {
  BaseGui::Init();
  packageNumInput->AddAction = {this, [this](int number, int) {
                                  foodOrderDto.buyNum = number;
                                  showTotal();
                                }};
  packageNumInput->OutOffAction = {this, [](int) { TipManager::Instance->Toast("库存不足"); }};
  OnClick("Submit", {this, &FineFoodOrderGui::submit});
  OnClick("BookProtocal", [] {
    GuiManager::Instance->Open<BookProtocalGui>({GeneralText::AgreementURL(), "合同详情"});
  });
}

void FineFoodOrderGui::SetArgs() {
  onGeneral = false;
  foodOrderDto = args.Need<FoodOrderDto>(0);
  packageNumInput->BuyNumMax = std::max(foodOrderDto.maxNum, 1);
}

Task<> FineFoodOrderGui::OnInitDataStart(Scope& opening) {
  protocolToggle->SetIsOnSilently(false);
  packageNumInput->Reset();
  price->SetText(fmt::format(GeneralText::PriceFormat2, fmt::format("{:.7g}", foodOrderDto.price)));
  tourName->SetText(foodOrderDto.name);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(opening, foodOrderDto.image, packageIcon, cachedTextures_, 240);
  showTotal();
  co_await BaseGui::OnInitDataStart(opening);
}

void FineFoodOrderGui::showTotal() {
  totalMoney->SetText(fmt::format(GeneralText::PriceFormat1, fmt::format("{:.7g}", foodOrderDto.BuyPrice())));
}

void FineFoodOrderGui::submit() {
  if (onGeneral) return TipManager::Instance->Toast(GeneralText::Order_OnGeneralTip);
  if (!protocolToggle->IsOn()) return askToAgree();
  onGeneral = true;
  SendCommand(CtrlName::FineFoodCtrl, CmdName::FineFood_CheckStock,
              {CheckPackageStockEvent{foodOrderDto.id,
                                      foodOrderDto.buyNum,
                                      {this, &FineFoodOrderGui::tooFew},
                                      {this, [this](int) { placeOrder(Opening()); }}}});
}

void FineFoodOrderGui::askToAgree() {
  TipManager::Instance->ShowNewPop1(
      {.message = GeneralText::ProtocalFormat,
       .title = GeneralText::PopTitle1,
       .ok = "同意",
       .okAction = {this,
                    [this] {
                      protocolToggle->SetIsOnSilently(true);
                      submit();
                    }},
       .textAction = [](const std::string&) {
         GuiManager::Instance->Open<BookProtocalGui>({GeneralText::AgreementURL(), "合同详情"});
       }});
}

// Below 0 nobody knows how many there are.
void FineFoodOrderGui::tooFew(int stock) {
  onGeneral = false;
  if (stock == 0) return GuiManager::Instance->Close(this);
  if (stock < 0) return;
  packageNumInput->BuyNumMax = stock;
  packageNumInput->SetBuyNum(stock);
}

Task<> FineFoodOrderGui::placeOrder(Scope& opening) {
  auto order = co_await OrderService::Instance->PlaceOrder(
      OrderFrom::Android, {ShoopingCart{.id = foodOrderDto.id, .num = foodOrderDto.buyNum}});
  onGeneral = false;
  if (!order) co_return;
  TipManager::Instance->Toast("下单成功，可以在我的订单里查看");
  SendCommand(CtrlName::MineCtrl, CmdName::UpdateOrderSum);
  GuiManager::Instance->Close(this);
}

}  // namespace citywalk
