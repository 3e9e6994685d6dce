#include "app/shop/presents/receive_package_item.hpp"

#include "framework/kernel/core_settings.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"
#include "ui/choices/toggle_type.hpp"

namespace citywalk {
HOST_COMPONENT(ReceivePackageItem);

namespace {

std::string YearBefore(ServerDate date) {
  using namespace std::chrono;
  auto part = [&](const char* form) { return std::stoi(DateUtils::Text(date, form)); };
  year_month_day day = year(part("yyyy") - 1) / part("M") / part("d");
  return DateUtils::Text(day.ok() ? day : day.year() / day.month() / last);
}

std::string TimeText(const ReceivePackageDto& package) {
  using enum ReceivePackageStatus;
  auto until = [](fmt::format_string<std::string> form, const std::optional<ServerDate>& date) {
    return date ? fmt::format(form, DateUtils::Text(*date)) : "";
  };
  switch (package.status) {
    case NoReserved:
    case OverTime:
      return until(GeneralText::Package_ReserveEndFormat, package.end_time);
    case Reserved:
    case Using:
    case LoseEfficacy:
      if (!package.reserve_end_time) return "";
      return fmt::format(
          GeneralText::Package_EffectiveTimeFormat3,
          package.start_time ? DateUtils::Text(*package.start_time) : YearBefore(*package.reserve_end_time),
          DateUtils::Text(*package.reserve_end_time));
    case BeingPresent:
    case Presented:
    case Refund:
    case Refunded:
      return until(GeneralText::Package_OrderTimeFormat, package.start_time);
    default:
      return "";
  }
}

}  // namespace

void ReceivePackageItem::OnCreate() {
  OnTap(*this, *useBtnGo, [] {
    GuiManager::Instance->Close("PlayToBeUsedGui");
    GuiManager::Instance->Open("PlayToBeUsedGui", {ToggleType::Play_Package});
  });
  OnTap(*this, *sendBtnGo, {this, [this] { GuiManager::Instance->Open("ShareTourGui", {dto_}); }});
  OnTap(*this, *sendBtn2Go,
        {this, [this] {
           GuiManager::Instance->Open("PackagePresentGui", {dto_->id, dto_->parent_name, 1, 1});
         }});
}

void ReceivePackageItem::SetData(const SharedReceived& package, Scope& filling) {
  using enum ReceivePackageStatus;
  dto_ = package;
  auto isOneOf = [&](std::initializer_list<ReceivePackageStatus> some) {
    return std::ranges::count(some, package->status) > 0;
  };
  itemNameText->SetText(package->parent_name);
  stateText->SetText(EnumExtension::GetDescription(package->status));
  fromTypeText->SetText(EnumExtension::GetDescription(package->from_type));
  timeText->SetText(TimeText(*package));
  useBtnGo->SetActive(isOneOf({Reserved, Using, Presented}));
  sendBtn2Go->SetActive(CoreSettings::ReSendFriend && package->from_type == PackageFromType::Order &&
                        !isOneOf({Using, OverTime, Presented, Refund, Refunded}));
  good->node().SetActive(package->goods.has_value());
  if (auto& goods = package->goods)
    good->Show(goods->image, goods->name, fmt::format("{:.7g}", goods->price), 1, filling);
}

}  // namespace citywalk
