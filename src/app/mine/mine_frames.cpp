#include "app/mine/mine_frames.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(MineOrderFrame);
HOST_COMPONENT(MineToolFrame);

namespace {

void ShowCount(Node& entry, int count) {
  Node& badge = Part(entry, "Badge");
  badge.SetActive(count != 0);
  Part<Label>(badge, "Number").SetText(std::to_string(count));
}

}  // namespace

void MineOrderFrame::OnCreate() {
  for (auto& [entry, type] : {std::pair(nonPayMent, OrderType::ReadyToPay),
                              {paid, OrderType::Paid},
                              {nonRate, OrderType::NonRate},
                              {all, OrderType::All}})
    OnTap(*this, *entry, [type] { GuiManager::Instance->Open("OrderGui", {type}); });
  OnTap(*this, *order, [] { GuiManager::Instance->Open("OrderGui"); });
  Core::Instance->AddObserver(NotificationName::UpdateOrderSum, {this, &MineOrderFrame::show});
}

void MineOrderFrame::show(const Args& args) {
  auto sums = args.Get<GuideOrderSumDto>(0);
  ShowCount(*paid, sums.complete);
  ShowCount(*nonPayMent, sums.unpay);
  ShowCount(*nonRate, sums.comment);
}

void MineToolFrame::OnCreate() {
  for (auto& [entry, screen] : {std::pair(tourUse, "PlayToBeUsedGui"),
                                {customer, "MessageGui"},
                                {report, "TravelReportGui"},
                                {lottery, "LotteryGui"}})
    OnTap(*this, *entry, [screen] { GuiManager::Instance->Open(screen); });
  lottery->SetActive(Core::SwitchLottery);
  Core::Instance->AddObserver(NotificationName::UpdatePackageUseSum,
                              {this, [this](const Args& args) { ShowCount(*tourUse, args.Get<int>(0)); }});
}

}  // namespace citywalk
