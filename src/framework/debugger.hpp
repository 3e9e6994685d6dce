#pragma once
#include <fmt/format.h>

#include <fstream>
#include <string>

namespace citywalk {

// The app's logging switch: levelled lines with optional time stamps, copied into a log file on request.
class Debugger {
 public:
  inline static bool EnableLog = false, EnableTime = true, EnableSave = false;
  inline static std::string LogFileDir;  // empty: "DebuggerLog" in the app's data folder

  template <class... A>
  static void Log(fmt::format_string<A...> text, A&&... a) {
    if (EnableLog) write(Kind::Information, fmt::format(text, std::forward<A>(a)...));
  }
  template <class... A>
  static void LogWarning(fmt::format_string<A...> text, A&&... a) {
    write(Kind::Warning, fmt::format(text, std::forward<A>(a)...));
  }
  template <class... A>
  static void LogError(fmt::format_string<A...> text, A&&... a) {
    write(Kind::Error, fmt::format(text, std::forward<A>(a)...));
  }

 private:
  enum class Kind { Information, Warning, Error };
  static void write(Kind kind, const std::string& message);
  static void save(Kind kind, const std::string& line);
};

}  // namespace citywalk
