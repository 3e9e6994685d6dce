#include "framework/developer/debugger.hpp"

#include <fmt/chrono.h>

#include <boost/stacktrace.hpp>

#include "host/base/log.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

std::string Time(const char* format) {
  auto now = host().Clock.Today();
  auto fraction =
      std::chrono::duration_cast<std::chrono::milliseconds>(now.time_since_epoch()).count() % 1000;
  return fmt::format(fmt::runtime(format), fmt::localtime(std::chrono::system_clock::to_time_t(now)),
                     fraction);
}

}  // namespace

void Debugger::write(Kind kind, const std::string& message, const std::string& tag) {
  static constexpr LogLevel kLevels[] = {LogLevel::Info, LogLevel::Warning, LogLevel::Error};
  std::string time = EnableTime ? Time("{:%H:%M:%S}.{:03} ") : "";
  std::string line = tag.empty() ? fmt::format("{1}{1}{0}{2}{2}{3}", time, Nextfix, Prefix, message)
                                 : fmt::format("{}{}::{}", time, tag, message);
  citywalk::Log(kLevels[static_cast<int>(kind)], line);
  if (EnableSave) save(kind, line);
}

// One file a run, named after the time of its first line; every line is written through at once.
void Debugger::save(Kind kind, const std::string& line) {
  static constexpr const char* kMarks[] = {"[I]", "[W]", "[E]"};
  static std::ofstream file;
  if (!file.is_open()) {
    std::filesystem::path folder =
        LogFileDir.empty() ? host().DataFolder / "DebuggerLog" : std::filesystem::path(LogFileDir);
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    LogFileName = Time("{:%Y_%m_%dT%H_%M_%S}.log");
    file.open(folder / LogFileName, std::ios::app);
  }
  file << kMarks[static_cast<int>(kind)] << line << std::endl;
  if (UseEngine && (EnableStack || kind == Kind::Error))
    file << boost::stacktrace::stacktrace() << std::flush;
  if (file) return;
  file.close();
  file.clear();
  citywalk::Log(LogLevel::Error, "LogToCache() could not write");
}

}  // namespace citywalk
