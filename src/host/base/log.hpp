#pragma once
#include <fmt/format.h>

#include <exception>
#include <string>

#include "host/base/event.hpp"

namespace citywalk {

enum class LogLevel { Info, Warning, Error };

// One line of the log. The log event fires for every line, written or not.
struct LogLine {
  LogLevel Level;
  std::string Message;
};

void Log(LogLevel level, std::string message);
void SetLogWritten(bool written);
Event<const LogLine&>& LogWritten();
int ErrorsLogged();

template <class... A>
void LogInfo(fmt::format_string<A...> text, A&&... a) {
  Log(LogLevel::Info, fmt::format(text, std::forward<A>(a)...));
}
template <class... A>
void LogWarning(fmt::format_string<A...> text, A&&... a) {
  Log(LogLevel::Warning, fmt::format(text, std::forward<A>(a)...));
}
template <class... A>
void LogError(fmt::format_string<A...> text, A&&... a) {
  Log(LogLevel::Error, fmt::format(text, std::forward<A>(a)...));
}

// What an exception says, whatever its type.
std::string Describe(const std::exception_ptr& error);

// Runs a step that may throw; an error ends that step only and is logged with its name.
template <class Step>
void Guard(const char* name, Step&& step) {
  try {
    step();
  } catch (...) {
    LogError("{}: {}", name, Describe(std::current_exception()));
  }
}

}  // namespace citywalk
