#include "framework/developer/report_manager.hpp"

#include <fmt/chrono.h>
#include <sys/utsname.h>

#include "framework/settings/encrypt_helper.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/utils/utils.hpp"
#include "host/device/device.hpp"

namespace citywalk {
HOST_COMPONENT(ReportManager);

Task<> ReportManager::listen() {
  co_await Seconds(1);
  LogWritten().Add(this, &ReportManager::onLog);
}

// Stops listening first, since sending the report may fail with an error of its own.
void ReportManager::onLog(const LogLine& line) {
  if (line.Level != LogLevel::Error) return;
  bool report = std::exchange(errorReport, false), keep = std::exchange(errorLog, false);
  LogWritten().RemoveOwner(this);
  if (report) UpError(line.Message);
  if (!keep) return;
  errorLogs_ =
      "-----------------请您把下列异常截图给我们开发人员，万份感谢------------------\n" + line.Message;
}

Task<> ReportManager::UpError(std::string content) {
  if (!AddError) co_return;
  for (size_t at = 0; (at = content.find('\n', at)) != content.npos; at += 6) content.insert(at + 1, "<br/>");
  utsname system{};
  uname(&system);
  auto now = std::chrono::system_clock::to_time_t(host().Clock.Today());
  UserReportDto report{.channel = "citywalk",
                       .version = SettingService::Instance ? SettingService::Instance->Version()
                                                           : Utils::GetApplicationVersion(),
                       .device_model = host().Device.Answers.Model,
                       .device_name = host().Device.Platform() + " " + system.machine,
                       .system = fmt::format("{} {}", system.sysname, system.release),
                       .timestamp_str = fmt::format("{:%Y/%m/%d %H:%M:%S}", fmt::localtime(now)),
                       .content = std::move(content)};
  report.sign =
      EncryptHelper::MD5(fmt::format("{}&{}&{}", report.channel, report.version, report.timestamp_str));
  co_await AddError(std::move(report));
}

}  // namespace citywalk
