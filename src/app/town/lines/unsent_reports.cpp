#include "app/town/lines/unsent_reports.hpp"

#include <cstdio>

#include "framework/kernel/service_manager.hpp"
#include "framework/settings/persistence_service.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
namespace {

void Change(auto change) {
  auto& phone = Service<PersistenceService>();
  auto kept = phone.Load<UnsentReports>();
  if (!kept) kept = std::make_shared<UnsentReports>();
  change(kept->reports);
  phone.Save(kept);
}

// What a report tells; 0 for all that it doesn't.
struct Deed {
  int Line = 0, Station = 0, Dialogue = 0, Find = 0;
  int Kind = 0, Point = 0;  // a task: 1 of a talent, 2 of a station, 3 of a find

  explicit Deed(const std::string& url) {
    const char* text = url.c_str();
    std::sscanf(text, "/line/my-line-cutover?user_line_id=%d", &Line);
    std::sscanf(text, "/line/site-complete?user_line_id=%d&site_id=%d", &Line, &Station);
    std::sscanf(text, "/line/dialog-complete?user_line_id=%d&dialog_id=%d", &Line, &Dialogue);
    std::sscanf(text, "/line/point-count?type=%d&key=%d_%d", &Kind, &Line, &Point);
    std::sscanf(text, "/event/explore-event?explore=%d&user_line_id=%d", &Find, &Line);
  }
};

void Add(std::vector<int>& done, int id) {
  if (id && !std::ranges::count(done, id)) done.push_back(id);
}

void Add(LineInfo& line, const Deed& deed) {
  if (deed.Kind == 1) Add(line.point_list, deed.Point);
  if (deed.Kind == 2) Add(line.site_list, deed.Point);
  if (deed.Kind == 3) Add(line.explore_list, deed.Point);
  if (deed.Dialogue) {
    if (!line.complete_dlg) line.complete_dlg.emplace();
    Add(*line.complete_dlg, deed.Dialogue);
  }
  if (!line.sites) return;
  for (auto& site : *line.sites) {
    if (deed.Station && site->tourism_site_id == deed.Station) site->Reach();
    for (auto& talent : site->talents_point)
      if (talent &&
          (deed.Kind == 1 ? talent->id == deed.Point : deed.Dialogue && talent->dlgs_id == deed.Dialogue))
        talent->is_talent_complete = 1;
    for (auto& find : site->explorations)
      if (find && deed.Find && find->id == deed.Find) {
        find->is_complete = true;
        if (find->figure) find->figure->Obtain();
      }
  }
}

}  // namespace

std::vector<UnsentReport> UnsentReports::Mine() {
  auto kept = Service<PersistenceService>().Load<UnsentReports>();
  std::vector<UnsentReport> mine;
  if (kept)
    std::ranges::copy_if(
        kept->reports, std::back_inserter(mine),
        [user = SettingService::Instance->UserName()](auto& report) { return report.user == user; });
  return mine;
}

UnsentReport UnsentReports::Keep(std::string url) {
  UnsentReport report{SettingService::Instance->UserName(), std::move(url)};
  Change([&report](auto& reports) {
    std::erase(reports, report);  // the latest choice comes last
    reports.push_back(report);
  });
  return report;
}

void UnsentReports::Heard(const UnsentReport& report) {
  Change([&report](auto& reports) { std::erase(reports, report); });
}

void UnsentReports::Forget() {
  Change([user = SettingService::Instance->UserName()](auto& reports) {
    std::erase_if(reports, [&user](auto& report) { return report.user == user; });
  });
}

void UnsentReports::Forget(int userLineId) {
  Change([userLineId, user = SettingService::Instance->UserName()](auto& reports) {
    std::erase_if(reports,
                  [&](auto& report) { return report.user == user && Deed(report.url).Line == userLineId; });
  });
}

int StationsLine(const UnsentReport& report) {
  Deed deed(report.url);
  return deed.Station ? deed.Line : 0;
}

void AddTo(LineInfo& line, int userLineId, const std::vector<UnsentReport>& unsent) {
  for (auto& report : unsent)
    if (Deed deed(report.url); deed.Line == userLineId) Add(line, deed);
}

void AddTo(FigureSetmealDetailResultDto& set, const std::vector<UnsentReport>& unsent) {
  if (!set.figures) return;
  for (auto& report : unsent)
    for (auto& card : *set.figures)
      if (int find = Deed(report.url).Find; find && card && card->explore_id == find && !card->is_obtain) {
        card->Obtain();
        ++set.figures_user_count;
      }
}

}  // namespace citywalk
