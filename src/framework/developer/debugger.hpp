#pragma once
#include <fmt/format.h>

#include <fstream>
#include <string>

namespace citywalk {

// The app's logging switch: levelled lines with optional time stamps, copied into a log file on request.
class Debugger {
 public:
  inline static bool EnableLog = false, EnableTime = true, EnableSave = false;
  // Into the file: the calls that led to an error, or with the second switch to any line
  inline static bool UseEngine = false, EnableStack = false;
  inline static std::string LogFileDir;   // empty: "DebuggerLog" in the app's data folder
  inline static std::string LogFileName;  // once something has been written
  inline static std::string Prefix = ">", Nextfix = "<";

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
  template <class... A>
  static void LogWarningFormat(fmt::format_string<A...> text, A&&... a) {
    LogWarning(text, std::forward<A>(a)...);
  }
  template <class... A>
  static void LogErrorFormat(fmt::format_string<A...> text, A&&... a) {
    LogError(text, std::forward<A>(a)...);
  }
  // Debugger::LogWarningFormat(Debugger::Tag{"Map"}, "no tile {}", name);
  struct Tag {
    std::string Name;
  };
  template <class... A>
  static void LogWarningFormat(const Tag& tag, fmt::format_string<A...> text, A&&... a) {
    write(Kind::Warning, fmt::format(text, std::forward<A>(a)...), tag.Name);
  }

 private:
  enum class Kind { Information, Warning, Error };
  static void write(Kind kind, const std::string& message, const std::string& tag = "");
  static void save(Kind kind, const std::string& line);
};

}  // namespace citywalk
