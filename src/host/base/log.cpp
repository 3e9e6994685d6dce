#include "host/base/log.hpp"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

namespace citywalk {
namespace {

bool log_written = true;
int errors = 0;

spdlog::logger& Logger() {
  static auto logger = [] {
    auto made = spdlog::stderr_color_st("citywalk");
    made->set_pattern("%H:%M:%S.%e %^%l%$ %v");
    return made;
  }();
  return *logger;
}

}  // namespace

void Log(LogLevel level, std::string message) {
  static constexpr spdlog::level::level_enum kLevels[] = {spdlog::level::info, spdlog::level::warn,
                                                          spdlog::level::err};
  if (level == LogLevel::Error) ++errors;
  if (log_written) Logger().log(kLevels[static_cast<int>(level)], "{}", message);

  static bool reporting = false;  // a listener that logs must not call itself
  if (std::exchange(reporting, true)) return;
  LogWritten()({level, std::move(message)});
  reporting = false;
}

void SetLogWritten(bool written) { log_written = written; }

Event<const LogLine&>& LogWritten() {
  static Event<const LogLine&> event;
  return event;
}

int ErrorsLogged() { return errors; }

std::string Describe(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return "unknown error";
  }
}

}  // namespace citywalk
