/*
 * Fetches one refund by order id and goods id and writes it into the labels. The page's own data
 * comes first and the base class's opening step last, so a failed request ends the opening before
 * a label is touched.
 */
#include "app/shop/refunds/refund_detail_gui.hpp"

#include "app/shop/service/order_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/text/date_utils.hpp"

namespace citywalk {
HOST_COMPONENT(RefundDetailGui);

namespace {

// Holds decided outcomes only. A status without an entry, such as 0, counts as undecided and hides
// the opinion.
const std::map<int, std::string> kOpinions = {
    {-3, "用户取消"}, {-2, "拒绝退款"}, {-1, "退款失败"}, {1, "已退款"}};

// An absent date gives an empty text, which also clears what the label held before.
std::string TimeText(const std::optional<ServerDate>& date) {
  return date ? DateUtils::Text(*date, "yyyy-M-d HH:mm") : "";
}

}  // namespace

void RefundDetailGui::Init() {
  BaseGui::Init();
  OnClick("PhotoText", [] { TipManager::Instance->ShowPhone(); });
}

Task<> RefundDetailGui::OnInitDataStart(Scope& opening) {
  auto record = co_await OrderService::Instance->GetRefundInfo(args.Need<int>(0), args.Need<int>(1));
  // The lines below read the record without a further test, so a null has to stop here.
  if (!record) throw std::runtime_error("the refund can't be had");
  price->SetText("￥" + record->refund_money);
  // Any way of paying other than these two falls to the general wording for the original account.
  refund->SetText(record->pay_from == OrderPayFrom::Alipay   ? "支付宝账户"
                  : record->pay_from == OrderPayFrom::Wechat ? "微信账户"
                                                             : "原支付账户");
  applyTime->SetText(TimeText(record->created_at));
  handleTime->SetText(TimeText(record->updated_at));
  auto decided = kOpinions.find(record->refund_status);
  opinion->SetText(decided == kOpinions.end() ? "" : decided->second);
  opinionView->SetActive(decided != kOpinions.end());
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
