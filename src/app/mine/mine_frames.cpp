#include "app/mine/mine_frames.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(CountBadge);
HOST_COMPONENT(MineOrderFrame);
HOST_COMPONENT(MineToolFrame);

namespace {

constexpr int kMostShown = 99;

void Leads(Component& owner, const Ref<Node>& entry, const char* page, Args args = {}) {
  OnTap(owner, *entry, [page, args] { GuiManager::Instance->Open(page, args); });
}

}  // namespace

void CountBadge::Show(int count) {
  number->SetText(std::to_string(std::min(count, kMostShown)));
  node().SetActive(count > 0);
}

void MineOrderFrame::OnCreate() {
  Leads(*this, order, "OrderGui");
  Leads(*this, all, "OrderGui", {OrderType::All});
  Leads(*this, nonPayMent, "OrderGui", {OrderType::ReadyToPay});
  Leads(*this, paid, "OrderGui", {OrderType::Paid});
  Leads(*this, nonRate, "OrderGui", {OrderType::NonRate});
  Core::Instance->AddObserver(NotificationName::UpdateOrderSum, {this, &MineOrderFrame::updateOrderSum});
}

void MineOrderFrame::updateOrderSum(const Args& args) {
  auto sums = args.Get<GuideOrderSumDto>(0);
  for (auto [entry, count] :
       {std::pair(nonPayMent, sums.unpay), {paid, sums.complete}, {nonRate, sums.comment}})
    entry->Find("Badge")->Get<CountBadge>()->Show(count);
}

void MineToolFrame::OnCreate() {
  Leads(*this, tourUse, "PlayToBeUsedGui");
  Leads(*this, customer, "MessageGui");
  Leads(*this, report, "TravelReportGui");
  Leads(*this, lottery, "LotteryGui");
  report->SetActive(ComponentType::Find("TravelReportGui"));
  lottery->SetActive(Core::SwitchLottery);
  Core::Instance->AddObserver(NotificationName::UpdatePackageUseSum,
                              {this, [this](const Args& args) { useRedPoint->Show(args.Get<int>(0)); }});
}

}  // namespace citywalk
