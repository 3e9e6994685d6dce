#pragma once
#include <boost/describe.hpp>
#include <functional>

#include "framework/kernel/base_manager.hpp"
#include "host/base/log.hpp"

namespace citywalk {

// What the server is told of an error.
struct UserReportDto {
  std::string channel, version, device_model, device_name, system, timestamp_str, content, sign;
};
BOOST_DESCRIBE_STRUCT(UserReportDto, (),
                      (channel, version, device_model, device_name, system, timestamp_str, content, sign))

// Reports the first error of a run to the server, or keeps it to be shown.
class ReportManager : public BaseManager<ReportManager> {
 public:
  inline static bool errorReport = false, errorLog = false;
  inline static std::function<Task<>(UserReportDto)> AddError;  // sends it; the app hands it over at start
  static const std::string& ErrorLogs() { return errorLogs_; }

  void CustomLog(const std::string& logString, LogLevel type) { onLog({type, logString}); }
  Task<> UpError(std::string content);

  void OnStart() override { listen(); }

 private:
  Task<> listen();
  void onLog(const LogLine& line);

  inline static std::string errorLogs_;
};

}  // namespace citywalk
