#include "app/lines/service/line_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {

Task<> LineService::SetLinePoint(int type, int lineId, int pointId) {
  return report(fmt::format("/line/point-count?type={}&key={}_{}", type, lineId, pointId));
}

Task<> LineService::NoticeServicesDlgId(int lineId, int dlgId) {
  if (Dlg_list && std::ranges::count(*Dlg_list, dlgId)) co_return;
  RefreshPoint = true;
  if (!Dlg_list) Dlg_list.emplace();
  Dlg_list->push_back(dlgId);
  Core::Instance->PostNotification(NotificationName::Dialog_Complete);
  co_await report(fmt::format("/line/dialog-complete?user_line_id={}&dialog_id={}", lineId, dlgId));
}

// The visitor has seen it done, so it's kept until the server knows, whatever happens to the phone.
Task<> LineService::report(std::string url) {
  auto kept = Service<PersistenceService>().Load<UnsentReports>();
  if (!kept) kept = std::make_shared<UnsentReports>();
  kept->reports.push_back({SettingService::Instance->UserName(), std::move(url)});
  Service<PersistenceService>().Save(kept);
  co_await sendReports();
}

Task<> LineService::sendReports() {
  if (!sending_.Running()) sending_ = sendInOrder();
  return sending_;
}

Task<> LineService::sendInOrder() {
  std::string user = SettingService::Instance->UserName();
  for (;;) {
    auto kept = Service<PersistenceService>().Load<UnsentReports>();
    if (!kept) co_return;
    auto next = std::ranges::find(kept->reports, user, &UnsentReport::user);
    if (next == kept->reports.end()) co_return;
    std::string url = next->url;
    auto answer = co_await RestService::Instance->HttpGet<JsonValue>(url, {.Changes = true});
    if (!answer) co_return;  // before the next line is loaded it's tried again
    kept = Service<PersistenceService>().Load<UnsentReports>();  // others may have come meanwhile
    std::erase(kept->reports, UnsentReport{user, url});
    Service<PersistenceService>().Save(kept);
  }
}

}  // namespace citywalk
