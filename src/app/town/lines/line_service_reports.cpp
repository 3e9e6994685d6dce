#include "app/town/lines/line_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

// What the server hasn't heard yet, over a restart too
void ChangeUnsent(auto change) {
  auto& phone = Service<PersistenceService>();
  auto kept = phone.Load<UnsentReports>();
  if (!kept) kept = std::make_shared<UnsentReports>();
  change(kept->reports);
  phone.Save(kept);
}

void Keep(const UnsentReport& report) {
  ChangeUnsent([&report](auto& reports) {
    if (!std::ranges::count(reports, report)) reports.push_back(report);
  });
}

void Heard(const UnsentReport& report) {
  ChangeUnsent([&report](auto& reports) { std::erase(reports, report); });
}

}  // namespace

Task<std::shared_ptr<SiteCompleteDto>> LineService::SetSiteComplete(int siteId, bool quietly) {
  UnsentReport report{
      SettingService::Instance->UserName(),
      fmt::format("/line/site-complete?user_line_id={}&site_id={}", GetChooseUserLineId(), siteId)};
  Keep(report);
  RestOptions options{.Message = !quietly, .Changes = true, .Aside = true, .Failed = ""};
  auto answer = co_await RestService::Instance->Value<std::shared_ptr<SiteCompleteDto>>(report.url, options);
  if (answer) Heard(report);
  co_return answer;
}

Task<> LineService::SetLinePoint(int type, int lineId, int pointId) {
  return report(fmt::format("/line/point-count?type={}&key={}_{}", type, lineId, pointId));
}

Task<> LineService::NoticeServicesDlgId(int lineId, int dlgId) {
  if (Dlg_list && std::ranges::count(*Dlg_list, dlgId)) co_return;
  RefreshPoint = true;
  if (!Dlg_list) Dlg_list.emplace();
  Dlg_list->push_back(dlgId);
  if (mapLine_ && IsLineChoose(lineId)) mapLine_->complete_dlg = Dlg_list;  // where it's gathered from
  Core::Instance->PostNotification(NotificationName::Dialog_Complete);
  co_await report(fmt::format("/line/dialog-complete?user_line_id={}&dialog_id={}", lineId, dlgId));
}

void LineService::ForgetReports() {
  ChangeUnsent([user = SettingService::Instance->UserName()](auto& reports) {
    std::erase_if(reports, [&](auto& report) { return report.user == user; });
  });
}

void LineService::ForgetReports(int userLineId) {
  std::string user = SettingService::Instance->UserName();
  std::string line = fmt::format("user_line_id={}&", userLineId), key = fmt::format("key={}_", userLineId);
  auto of_line = [&](auto& report) {
    return report.user == user &&
           (report.url.find(line) != std::string::npos || report.url.find(key) != std::string::npos);
  };
  ChangeUnsent([&](auto& reports) { std::erase_if(reports, of_line); });
}

// The visitor has seen it done, so it's kept until the server knows, whatever happens to the phone.
Task<> LineService::report(std::string url) {
  Keep({SettingService::Instance->UserName(), std::move(url)});
  co_await sendReports();
}

Task<> LineService::sendReports() {
  if (!sending_.Running()) sending_ = sendInOrder();
  return sending_;
}

// What fails is kept for the next time, and the others follow. Without a network each of them would take
// long, and somebody waits.
Task<> LineService::sendInOrder() {
  std::string user = SettingService::Instance->UserName();
  std::vector<UnsentReport> failed;
  for (;;) {
    auto kept = Service<PersistenceService>().Load<UnsentReports>();
    if (!kept) co_return;
    auto next = std::ranges::find_if(kept->reports, [&](auto& report) {
      return report.user == user && !std::ranges::count(failed, report);
    });
    if (next == kept->reports.end()) co_return;
    UnsentReport report = *next;
    double sent = host().Clock.Now();
    RestOptions quietly{.Message = false, .Changes = true, .Aside = true, .Failed = ""};
    if (co_await RestService::Instance->HttpGet<JsonValue>(report.url, quietly))
      Heard(report);  // others may have come meanwhile
    else if (host().Clock.Now() - sent > RestService::kAsideSeconds / 2)
      co_return;
    else
      failed.push_back(report);
  }
}

}  // namespace citywalk
