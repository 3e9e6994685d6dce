#include "app/common/common_service.hpp"

#include <ranges>

#include "app/channel/socket_helper.hpp"
#include "app/town/lines/route_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/main_screen.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(CommonService);

namespace {

struct DtoFoot {
  int scenic_id = 0;
  std::string identify;
  int type = 0;
  std::string track_data;
};
BOOST_DESCRIBE_STRUCT(DtoFoot, (), (scenic_id, identify, type, track_data))

struct TypeBody {
  std::string type;
};
BOOST_DESCRIBE_STRUCT(TypeBody, (), (type))

struct TelDto {
  std::string service_tel;
};
BOOST_DESCRIBE_STRUCT(TelDto, (), (service_tel))

const RestOptions kOldApi = {.New = false};
constexpr int kFirstPage = 10;  // of a list, which is there without a network once it was read

std::string Number(auto value) { return std::to_string(static_cast<int>(value)); }

}  // namespace

void CommonService::Setup() {
  mainScreen().ServicePhone = [this] { return SetTelPhone(); };
  ReportManager::AddError = [this](UserReportDto report) { return sendReport(std::move(report)); };
}

Task<> CommonService::sendReport(UserReportDto report) { co_await AddError(std::move(report)); }

Task<bool> CommonService::PostUploadFoot(std::string strFoot, int scenic_id) {
  return Rest().Granted("line/track-route",
                        ToJson(DtoFoot{scenic_id, SettingService::Instance->UserName(), 0, strFoot}),
                        kOldApi);
}

Task<bool> CommonService::AddError(UserReportDto report) {
  return Rest().Posted("/system/upload-user-report", ToJson(report),
                       {.New = false, .Aside = true, .Failed = ""});
}

Task<std::string> CommonService::SetTelPhone() {
  auto phone = co_await Rest().Value<TelDto>("/index/service-tel");
  co_return phone.service_tel.empty() ? Config().Contact.TamberlinPhoneNumber : phone.service_tel;
}

Task<CommonService::Page<AwardDto>> CommonService::GetUserAwards(int page, int limit) {
  return Rest().Value<Page<AwardDto>>(
      "/my/exchange-award-list",
      {.Parameters = {{"page", Number(page)}, {"limit", Number(limit)}}, .KeptAnywhere = true});
}

Task<std::optional<int>> CommonService::GetAwardCount() {
  return Rest().Count("/my/get-award-num", {.KeptAnywhere = true});
}

Task<bool> CommonService::UseAward(int userAwardId) {
  return Rest().Granted("/my/set-award-use?id=" + Number(userAwardId), "", kOldApi);
}

Task<std::optional<CouponDto>> CommonService::GetCoupon(int awardId) {
  return Rest().Value<std::optional<CouponDto>>(
      "/my/award-coupon-info",
      {.Parameters = {{"award_id", Number(awardId)}}, .Cache = true, .KeptAnywhere = true});
}

Task<bool> CommonService::GetNoviceAward() {
  bool given = co_await claim("/my/get-novice-award");
  Core::Instance->PostNotification(NotificationName::Award_Refresh);  // given, though the answer may be lost
  co_return given;
}

// The server says what came.
Task<bool> CommonService::claim(std::string url) {
  constexpr float kReading = 3;
  auto reply = co_await Rest().HttpGet<JsonValue>(std::move(url), {.Changes = true});
  if (!reply || !reply->status) co_return false;
  TipManager::Instance->Toast(reply->message, kReading);
  co_return true;
}

Task<std::optional<LotteryAwardDto>> CommonService::GetLotteryPhp() {
  auto reply = co_await Rest().HttpGet<LotteryAwardDto>(
      "/luckdraw/get-award", {.Changes = true, .Failed = "没有收到答复，请看看【获奖记录】"});
  if (reply && !reply->status && reply->message == "金币不足！") co_return LotteryAwardDto{.id = -1};
  co_return reply && reply->status ? reply->data : std::nullopt;
}

Task<std::vector<LotteryItemDto>> CommonService::GetLotteryAllAwardHph() {
  return Rest().Value<List<LotteryItemDto>>("/luckdraw/get-award-list", {.KeptAnywhere = true});
}

Task<CommonService::Page<CollectExchangeResultDto>> CommonService::GetCollectExchanges(int arId) {
  int route = co_await RouteService::Instance->GetMainpageRouteId();
  RestParameters by = {{"ar_figure_id", Number(arId)}};
  if (arId == 0) by = {{"route_id", Number(route)}};
  co_return co_await Rest().Value<Page<CollectExchangeResultDto>>("/exchange/exchange-list",
                                                                  {.Parameters = by});
}

Task<bool> CommonService::ExchangeItem(int collectExchangeId, int userLineId) {
  return Rest().Granted(
      fmt::format("/exchange/set-exchange?exchange_id={}&user_line_id={}", collectExchangeId, userLineId), "",
      kOldApi);
}

Task<std::optional<ItemResultDto>> CommonService::GetItem(int itemId) {
  return Rest().Value<std::optional<ItemResultDto>>(
      "/exchange/get-exchange-award",
      {.Parameters = {{"award_id", Number(itemId)}}, .Cache = true, .New = false});
}

Task<CommonService::Page<EmailDto>> CommonService::GetUserMails() {
  auto mails = co_await Rest().Value<Page<EmailDto>>("/mail/get-mail-list", {.KeptAnywhere = true});
  if (mails) std::ranges::sort(*mails, [](auto& a, auto& b) { return ExcuteSort(a, b) < 0; });
  co_return mails;
}

// One without a date counts as the oldest.
int CommonService::ExcuteSort(const EmailDto& a1, const EmailDto& a2) {
  if (a1.is_get != a2.is_get) return a1.is_get ? 1 : -1;
  auto day = [](const EmailDto& mail) {
    return std::chrono::floor<std::chrono::days>(mail.send_time.value_or(ServerDate::min()));
  };
  return day(a1) > day(a2) ? -1 : day(a1) < day(a2);
}

Task<std::optional<EmailDetailDto>> CommonService::GetMailInfo(std::string emailId) {
  auto reply = co_await Rest().HttpGet<EmailDetailDto>(
      "/mail/get-mail-info", {.Parameters = {{"id", emailId}}, .KeptAnywhere = true});
  bool refused = reply && !reply->status;
  if (!refused && !(reply && reply->data)) TipManager::Tell(GeneralText::NetFailTip);
  if (refused || !reply) co_return std::nullopt;
  if (SocketHelper::Instance) --SocketHelper::Instance->UnReadMailNum;
  co_return reply->data;
}

Task<bool> CommonService::GetAwards(std::string emailId) {
  return Rest().Done("/mail/get-mail-award", {.Parameters = {{"id", emailId}}});
}
Task<bool> CommonService::GetAllAward() { return claim("/mail/get-all-mail-award"); }
Task<bool> CommonService::ClearAllEmail() { return Rest().Done("/mail/clear-all-mail"); }

Task<bool> CommonService::HaveUnReadEmail() {
  if (!account().IsLogin()) co_return false;
  auto reply =
      co_await Rest().HttpGet<List<EmailDto>>("/mail/get-mail-list", {.Parameters = {{"unread", "1"}}});
  if (!reply || !reply->status || !reply->data) co_return false;
  if (SocketHelper::Instance) SocketHelper::Instance->UnReadMailNum = static_cast<int>(reply->data->size());
  co_return !reply->data->empty();
}

Task<SharedList<TravelNoteResutlDto>> CommonService::GetTravelNoteSum(int skipSum, int takeSum) {
  return AskList<TravelNoteResutlDto>(
      "/travel/get-travel-notes",
      {.Parameters = {{"start_index", Number(skipSum)}, {"get_count", Number(takeSum)}},
       .Kept = true,
       .New = false});
}

Task<SearchDto> CommonService::GetSearchPackageData(SearchType type) {
  return Rest().Value<SearchDto>(
      "/index/search-init", {.Parameters = {{"type", Number(type)}}, .KeptAnywhere = true, .New = false});
}

Task<CommonService::Page<SearchResultDto>> CommonService::SearchByKeyword(std::string keyword,
                                                                          SearchType type) {
  return Rest().Value<Page<SearchResultDto>>(
      "/index/search",
      {.Parameters = {{"keyword", keyword}, {"type", Number(type)}}, .Kept = true, .New = false});
}

Task<bool> CommonService::ClearHistoryData(SearchType type) {
  return Rest().Posted("/index/search-word-del", ToJson(TypeBody{Number(type)}), kOldApi);
}

Task<CommonService::Page<CollectionItemDto>> CommonService::GetCollectionList(int page, int limit,
                                                                              GoodType type) {
  return Rest().Value<Page<CollectionItemDto>>(
      "/user-favorite/index",
      {.Parameters = {{"page", Number(page)}, {"limit", Number(limit)}, {"type", Number(type)}},
       .KeptAnywhere = true});
}

Task<bool> CommonService::AddCollection(int goodId, GoodType type) {
  auto reply =
      co_await Rest().HttpPost<bool>(fmt::format("/user-favorite/add?id={}&type={}", goodId, Number(type)));
  if (!reply || !reply->status) co_return false;
  TipManager::Instance->Toast("收藏成功");
  Core::Instance->PostNotification(NotificationName::Collection_RefreshList, {type, true, goodId});
  GetCollectionList(1, kFirstPage, type);
  co_return reply->data.value_or(false);
}

Task<bool> CommonService::DelCollection(std::vector<std::string> goodids, GoodType type) {
  std::string ids = fmt::format("{}", fmt::join(goodids, ","));
  auto reply =
      co_await Rest().HttpPost<bool>(fmt::format("/user-favorite/del?id={}&type={}", ids, Number(type)), "",
                                     {.New = false, .Repeats = true});
  if (!reply || !reply->status) co_return false;
  TipManager::Instance->Toast("取消收藏成功");
  Core::Instance->PostNotification(NotificationName::Collection_RefreshList, {type, false, goodids});
  GetCollectionList(1, kFirstPage, type);
  co_return reply->data.value_or(false);
}

}  // namespace citywalk
