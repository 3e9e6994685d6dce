#include "app/shop/orders/order_item.hpp"

#include "app/shop/service/order_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(OrderGoodItem);
HOST_COMPONENT(OrderItem);

namespace {

// The answer may get lost, so the list tells how it stands.
Task<> Cancel(std::string number) {
  BusyHold busy({0});
  co_await OrderService::Instance->GetOrderCancel(number);
  GuiManager::Instance->Refresh("OrderGui");
  Core::Instance->SendCommand(CtrlName::MineCtrl, CmdName::UpdateOrderSum);
}

}  // namespace

void OrderGoodItem::Show(const std::string& image, const std::string& name, const std::string& price,
                         int number, Scope& filling) {
  NameText->SetText(name);
  PriceText->SetText(fmt::format(GeneralText::PriceFormat, price));
  SumText->SetText(fmt::format(GeneralText::MultipliedFormat1, number));
  pictures_.Show(filling, image, Icon, 130, 130);
}

void OrderItem::SetData(const SharedOrder& order) {
  order_ = order;
  bool unpaid = order->order_status == OrderStatus::UnPay, paid = order->order_status == OrderStatus::Paid;
  OrderNoText->SetText(fmt::format(GeneralText::Order_Number, order->order_no));
  StateText->SetText(fmt::format(GeneralText::TextColorFormat, unpaid ? "#CC1616" : "#555555",
                                 EnumExtension::GetDescription(order->order_status)));
  std::string placed = order->created_at ? DateUtils::Text(*order->created_at, "yyyy-M-d HH:mm") : "";
  TimeText->SetText(fmt::format(GeneralText::Order_Time, placed));
  int pieces = 0;
  for (auto& good : order->details) pieces += good.goods_num;
  SumText->SetText(
      fmt::format(GeneralText::Order_PriceFormat, pieces, fmt::format("{:.7g}", order->total_money)));
  ItemList->Fill(order->details, [](const OrderGood& good, Node& row, Scope& filling) {
    row.Get<OrderGoodItem>()->Show(good.goods_img, good.goods_name, fmt::format("{:.7g}", good.goods_price),
                                   good.goods_num, filling);
  });
  bool unreviewed = paid && order->comment_status == OrderCommentStatus::Can;
  ButtonRect->SetActive(unpaid || unreviewed);
  for (auto& button : {CancelBtnGo, PayBtnGo}) button->SetActive(unpaid);
  AppraisalsBtnGo->SetActive(unreviewed);
  OnRowTap(*this, *CancelBtnGo, [number = order->order_no, name = order->name] {
    TipManager::Instance->ShowNewPop1({.message = fmt::format("取消【{}】的订单？", name),
                                       .title = GeneralText::PopTitle2,
                                       .ok = "确认取消",
                                       .cancle = "先留着",
                                       .okAction = [number] { Cancel(number); }});
  });
  OnRowTap(*this, *PayBtnGo, [] {
    TipManager::Instance->ShowNewPop1({.message = "这里还不能在线付款。\n客服可以在电话里帮您办理。",
                                       .title = GeneralText::PopTitle2,
                                       .ok = "联系客服",
                                       .okAction = [] { TipManager::Instance->ShowPhone(); }});
  });
  OnRowTap(*this, *AppraisalsBtnGo, [this] { review(); });
}

// The first of the goods stands for the whole order.
void OrderItem::review() {
  if (order_->details.empty() || order_->details.front().goods_id == 0) return;
  auto& good = order_->details.front();
  GuiManager::Instance->Open("AppraisalsGui", {good.goods_id, order_->id, good.goods_name});
}

}  // namespace citywalk
