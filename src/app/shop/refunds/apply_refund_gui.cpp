/*
 * Offers fixed reasons, shows the amount it was opened with and answers the button with a toast.
 * Init builds the rows, while SetArgs clears the choice and writes the price.
 */
#include "app/shop/refunds/apply_refund_gui.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(ApplyRefundGui);

namespace {
constexpr const char* kReasons[] = {"买多了，买错了", "计划有变，无时间消费", "后悔了，不想要了",
                                    "联系不上商家"};
}

void ApplyRefundGui::Init() {
  BaseGui::Init();
  OnClick("RefundBtn", {this, &ApplyRefundGui::submit});
  reasons->Get<ItemList>()->Fill(kReasons, [this](const char* reason, Node& row) {
    row.GetBelow<Label>().front()->SetText(reason);
    // One shared group lets submit() ask a single object whether a reason is chosen.
    row.Get<Toggle>()->SetGroup(reasons);
  });
}

void ApplyRefundGui::SetArgs() {
  reasons->SetAllOff();
  // Seven significant digits at most, without trailing zeros: 12.50 is shown as 12.5.
  price->SetText(fmt::format(GeneralText::PriceFormat3, 20, 30, fmt::format("{:.7g}", args.Need<float>(1))));
}

void ApplyRefundGui::submit() {
  if (!reasons->On()) return TipManager::Instance->Toast("请选择退款原因");
  TipManager::Instance->Toast("线上还不能退款，请联系客服办理");
}

}  // namespace citywalk
