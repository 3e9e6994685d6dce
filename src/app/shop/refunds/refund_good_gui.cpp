/*
 * Lets the user choose which goods of an order to give back, then opens the application with their
 * sum and ids. The fetched goods are kept in goods_ and shown as rows in the same order, and the
 * choice itself lives only in the rows' toggles. A tap on a row updates the box for all, and that
 * box sets the rows; both write silently, so neither sets off the other.
 */
#include "app/shop/refunds/refund_good_gui.hpp"

#include "app/shop/refunds/apply_refund_gui.hpp"
#include "app/shop/service/order_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(RefundGoodItem);
HOST_COMPONENT(RefundGoodGui);

void RefundGoodItem::OnCreate() {
  // ChangeChoose is looked up at each tap, so the page can assign it after the row was made.
  Get<Toggle>()->onValueChanged.Add(this, [this](bool) { ChangeChoose(); });
}

void RefundGoodItem::SetData(const std::shared_ptr<ApplyRefundDto>& goods, Scope& filling) {
  // Clears what an earlier filling may have left, without a call to ChangeChoose.
  SetIsChoose(false);
  good->Show(goods->goods_img, goods->goods_name, goods->goods_price, goods->goods_num, filling);
}

void RefundGoodGui::Init() {
  BaseGui::Init();
  OnClick("Btn", {this, &RefundGoodGui::apply});
  all->onValueChanged.Add(this, &RefundGoodGui::chooseAll);
}

Task<> RefundGoodGui::OnInitDataStart(Scope& opening) {
  auto goods = co_await OrderService::Instance->Refundable(args.Need<std::string>(0));
  // No answer becomes an empty list for the rows, while goods itself goes on to empty, which can
  // still tell the two apart.
  goods_ = goods.value_or(std::vector<std::shared_ptr<ApplyRefundDto>>());
  all->SetIsOnSilently(false);
  content->Fill(goods_, &RefundGoodItem::SetData);
  for (auto& row : content->GetItemList())
    row->Get<RefundGoodItem>()->ChangeChoose = {
        // With three goods, two chosen leave the box off and the third switches it on.
        this, [this] { all->SetIsOnSilently(chosen().size() == goods_.size()); }};
  empty->Show(goods);
  for (auto& part : {Ref<Node>(all->node()), btn}) part->SetActive(!goods_.empty());
  co_await BaseGui::OnInitDataStart(opening);
}

void RefundGoodGui::chooseAll(bool on) {
  for (auto& row : content->GetItemList()) row->Get<RefundGoodItem>()->SetIsChoose(on);
}

std::vector<std::shared_ptr<ApplyRefundDto>> RefundGoodGui::chosen() const {
  std::vector<std::shared_ptr<ApplyRefundDto>> chosen;
  // Row i must belong to goods_[i], so the rows can't be sorted or filtered apart from goods_.
  for (int i = 0; auto& line : goods_)
    if ((*content)[i++].Get<RefundGoodItem>()->IsChoose()) chosen.push_back(line);
  return chosen;
}

void RefundGoodGui::apply() {
  auto lines = chosen();
  if (lines.empty()) return TipManager::Instance->Toast("请先选择退款项目!");
  double sum = 0;
  std::string ids;
  for (auto& line : lines) {
    // The price comes as text; atof gives 0 for one that doesn't start with a number.
    sum += std::atof(line->goods_price.c_str()) * line->goods_num;
    // A comma follows the last id too: 12 and 7 give "12,7,".
    ids += std::to_string(line->goods_id) + ",";
  }
  // Rounds to cents: 0.1 * 3 adds up to slightly over 0.3, becomes 30 cents and then 0.3. It has
  // to be a float, since ApplyRefundGui asks for that type.
  float rounded = static_cast<float>(std::nearbyint(sum * 100) / 100);
  GuiManager::Instance->Open<ApplyRefundGui>({args.Need<std::string>(0), rounded, ids});
}

}  // namespace citywalk
