#pragma once
#include "app/town/lines/line_info.hpp"

namespace citywalk {

// What the visitor has done and the server doesn't know yet. It's kept until it does, over a restart too.
struct UnsentReport {
  std::string user, url;
  bool operator==(const UnsentReport&) const = default;
};
BOOST_DESCRIBE_STRUCT(UnsentReport, (), (user, url))
struct UnsentReports {
  std::vector<UnsentReport> reports;

  static std::vector<UnsentReport> Mine();
  static UnsentReport Keep(std::string url);  // of the user who is logged in
  static void Heard(const UnsentReport& report);
  static void Forget();                // this user's
  static void Forget(int userLineId);  // and of one line only
};
BOOST_DESCRIBE_STRUCT(UnsentReports, (), (reports))

int StationsLine(const UnsentReport& report);  // on which it reached a station; 0 for all else

// What comes from the server, with what it hasn't heard yet
void AddTo(LineInfo& line, int userLineId, const std::vector<UnsentReport>& unsent);
void AddTo(FigureSetmealDetailResultDto& set, const std::vector<UnsentReport>& unsent);

}  // namespace citywalk
