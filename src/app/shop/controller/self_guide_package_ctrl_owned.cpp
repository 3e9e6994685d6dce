#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/kernel/core_settings.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {

namespace {

// A mark that an item is being given away goes with the item.
void ForgetOldShareMarks(const std::vector<SharedRecord>& all) {
  std::vector<int> items;
  for (auto& record : all)
    for (auto& item : record->user_package_items) items.push_back(item.user_package_item_id);
  SettingService::Instance->CheckGuideRecordShare(items);
}

}  // namespace

Task<bool> SelfGuidePackageCtrl::LoadRecords(int recordPage, int limit) {
  int list = recordList_;
  LineService& lines = *LineService::Instance;
  auto asked = lines.GetChooseLine();
  auto page = co_await Shop().GetPackageTourRecords(recordPage, limit);
  SharedMyLine chosen = co_await asked;
  if (recordPage == 1) {
    ++recordList_;
    foundTheTop_ = false;
    RecordDatas.clear();
  }
  if (!page) co_return false;
  if (recordPage > 1 && list != recordList_) co_return true;  // it belongs to a list that was read anew
  for (auto& record : *page) {
    // Each place where a tour can be started has a line of its own, and the record names the first.
    if (chosen && chosen->user_travel_package_id == record->id) record->user_line_id = chosen->user_line_id;
    record->isTop = lines.IsLineChoose(record->user_line_id);
    bool first = record->isTop && !foundTheTop_;
    foundTheTop_ |= first;
    RecordDatas.insert(first ? RecordDatas.begin() : RecordDatas.end(), record);
  }
  if (CoreSettings::RePreGetLine) {
    lines.CachedWharfState = true;
    fetchLines(*page);
  }
  if (std::ssize(*page) < limit) ForgetOldShareMarks(RecordDatas);
  co_return true;
}

// Whoever opens one of them is answered without the server.
Task<> SelfGuidePackageCtrl::fetchLines(std::vector<SharedRecord> records) {
  for (auto& record : records) {
    co_await LineService::Instance->GetLineState(record->user_line_id);
    const UserPackageItem* service = record->UnUseMemberItem();
    co_await Shop().GetCodeDetails(service ? service->user_package_item_id : 0);
    co_await LineService::Instance->GetPackageWharfs(record->travel_package_id, record->id);
    co_await RestService::Instance->HttpPost<JsonValue>(
        fmt::format("/route/travel-info?user_line_id={}", record->user_line_id), "",
        {.Cache = true, .Changes = false});
  }
}

Task<> SelfGuidePackageCtrl::GetCodeDetails(int userPackageItemId) {
  UserPackageItemId = userPackageItemId;
  auto codes = co_await Shop().GetCodeDetails(userPackageItemId);
  if (UserPackageItemId == userPackageItemId) Codes = std::move(codes);
}

const PackageCodeDetails* SelfGuidePackageCtrl::GetUnUseCode() const {
  if (!Codes) return nullptr;
  auto code = std::ranges::find(*Codes, false, &PackageCodeDetails::is_use);
  return code == Codes->end() ? nullptr : &*code;
}

Task<std::shared_ptr<SaleCodeDto>> SelfGuidePackageCtrl::GetPackageCode(int userSaleItemId) {
  UserSaleItemId = userSaleItemId;
  SaleCodeDto = co_await Shop().GetSaleCode(userSaleItemId);
  co_return SaleCodeDto;
}

Task<> SelfGuidePackageCtrl::LoadData(int curPage, int maxDataNum) {
  auto page = co_await Shop().GetReceivePackages(PackageTag::All, maxDataNum, curPage);
  if (curPage == 1) MyPackages.clear();
  if (page) std::ranges::move(*page, std::back_inserter(MyPackages));
}

}  // namespace citywalk
