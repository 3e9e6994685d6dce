#include <numeric>
#include <regex>

#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/engine_utils.hpp"

namespace citywalk {

namespace {

template <class Condition>
bool Any(const SharedList<MiddlePackageTicket>& tickets, Condition condition) {
  return tickets && std::ranges::any_of(*tickets, condition);
}

}  // namespace

// What it costs

std::string PackageAddingDetailItem::PriceStr() const { return fmt::format("¥{:.7g}   ×{}", UnitPrice, Num); }

float PackageAddingDetail::Price() const {
  return std::accumulate(Items.begin(), Items.end(), 0.f,
                         [](float sum, auto& item) { return sum + item.UnitPrice * item.Num; });
}

const ChildPackage* SelfGuidePackageCtrl::ChooseChildePackage() const {
  return PackageInfo ? PackageInfo->Child(SelectTripPackageId) : nullptr;
}

float SelfGuidePackageCtrl::CurPackageMoney() const {
  const ChildPackage* variant = ChooseChildePackage();
  return variant ? variant->price : 0;
}

float SelfGuidePackageCtrl::AllPackageMoney() const { return CurPackageMoney() * 100 * PackageBuyNum / 100; }

float SelfGuidePackageCtrl::AllTicketMoney() const {
  float sum = 0;
  if (allTickets)
    for (auto& ticket : *allTickets) sum += ticket->price * ticket->CurBuyNum * 100;
  return sum / 100;
}

std::vector<PackageAddingDetail> SelfGuidePackageCtrl::PackageAddingDetails() const {
  std::vector<PackageAddingDetail> groups;
  if (const ChildPackage* variant = ChooseChildePackage())
    groups.push_back(
        {"基本费用", {{.Name = variant->name, .UnitPrice = variant->price, .Num = PackageBuyNum}}});
  if (!allTickets) return groups;
  groups.push_back({.Title = "可选产品", .Items = {}});
  for (auto& ticket : *allTickets)
    if (ticket->CurBuyNum != 0)
      groups.back().Items.push_back({ticket->goods_id, fmt::format("{}-{}", ticket->place_name, ticket->name),
                                     ticket->price, ticket->CurBuyNum});
  return groups;
}

// What is still missing

bool SelfGuidePackageCtrl::NoStock() const {
  return !PackageInfo || !PackageInfo->child_package ||
         std::ranges::all_of(*PackageInfo->child_package, [](auto& child) { return child.stock == 0; });
}

bool SelfGuidePackageCtrl::ContainsUnselectedDateTicket() const {
  return Any(allTickets, [](auto& ticket) { return ticket->CurBuyNum != 0 && ticket->SelectTime.empty(); });
}

bool SelfGuidePackageCtrl::VisitorInfoUnField() const {
  return Any(addTickets, [](auto& ticket) { return std::ssize(ticket->TouristList) < ticket->CurBuyNum; });
}

bool SelfGuidePackageCtrl::InfoIsFeildIn() const {
  const char* missing = nullptr;
  if (BuyerName.empty() || BuyerIdCardNum.empty() || BuyerPhone.empty())
    missing = "需要填写完整联系信息";
  else if (!EngineUtils::CheckIDCard18(BuyerIdCardNum))
    missing = "请填写正确的身份证号码";
  else if (!std::regex_match(BuyerPhone, std::regex(GeneralText::Begin_mobile_phone)))
    missing = "手机号码不合规范";
  if (missing) TipManager::Instance->Toast(missing);
  return !missing;
}

// Tickets that go with it

SharedList<MiddlePackageTicket> SelfGuidePackageCtrl::GetAddTickets() {
  addTickets = allTickets;
  if (addTickets)
    std::erase_if(*addTickets,
                  [](auto& ticket) { return ticket->CurBuyNum == 0 || ticket->SelectTime.empty(); });
  return addTickets;
}

Task<> SelfGuidePackageCtrl::loadTickets() {
  allTickets = co_await Shop().GetMiddlePackageTickets(SelectTripPackageId);
  if (allTickets)
    for (auto& ticket : *allTickets)
      if (ticket->is_buy_num) ticket->CurBuyNum = PackageBuyNum;
  PostNotification(NotificationName::Package_RefreshTicekts, {allTickets});
}

// The order

void SelfGuidePackageCtrl::loadTripLine() {
  if (!PackageInfo || !PackageInfo->child_package) return;
  const ChildPackage* variant = ChooseChildePackage();
  if (variant && variant->stock == 0) SelectTripPackageId = 0;
  PostNotification(NotificationName::Package_RefreshTripLine, {*PackageInfo->child_package});
}

Task<> SelfGuidePackageCtrl::order() {
  if (!PackageInfo) co_return;
  int stock = co_await Shop().GetPackageStock(PackageInfo->id);
  if (stock == 0) {
    TipManager::Instance->Toast("已售罄");
    PostNotification(NotificationName::Package_HasNoStock);
  } else if (stock < PackageBuyNum) {
    TipManager::Instance->Toast("库存不足");
    PostNotification(NotificationName::Package_NoEnoughStock);
    PackageBuyNum = stock;
  } else {
    co_await placeOrder();
  }
}

Task<> SelfGuidePackageCtrl::placeOrder() {
  const ChildPackage* variant = ChooseChildePackage();
  if (!variant) co_return PostNotification(NotificationName::Package_OrderResult);
  std::vector<TicketCart> tickets;
  if (addTickets)
    for (auto& ticket : *addTickets)
      if (ticket->CurBuyNum != 0)
        tickets.push_back({.goods_id = ticket->goods_id,
                           .buy_num = ticket->CurBuyNum,
                           .start_date = ticket->SelectTime,
                           .mobile = BuyerPhone,
                           .id_card_no = BuyerIdCardNum,
                           .buyer = BuyerName,
                           .real_name_ids = ticket->RealNameIds()});
  std::vector<ShoopingCart> packages = {{variant->goods_id, PackageInfo->id, PackageBuyNum}};
  auto placed = co_await Shop().PlaceOrder(packages, tickets);
  if (!placed) co_return PostNotification(NotificationName::Package_OrderResult);
  PostNotification(NotificationName::Package_OrderResult,
                   {MemberPackageOrder{placed->id, placed->body, std::to_string(PackageBuyNum),
                                       placed->total_money, placed->order_no}});
}

}  // namespace citywalk
