// The log of an engine. A text that came from outside is an argument, never the format.
#pragma once
#include <fmt/format.h>
#include <exception>
#include <functional>
#include <string>

namespace eng {
enum class LogLevel {
  Info,
  Notice,  // for whoever runs the program, who isn't told every Info
  Warning,
  Error
};

class Log {
 public:
  using Target = std::function<void(LogLevel, const std::string&)>;
  Log();  // writes lines to the standard error stream
  void write(LogLevel level, const std::string& text) const;
  Target target;  // where lines go; may be replaced, also by none
};

// These write to the log of the running engine, or to the standard error stream when none runs.
void logLine(LogLevel level, const std::string& text);
void showLogFrom(LogLevel least);  // that stream leaves out what matters less, for all engines; at first it shows all
template <class... A>
void logInfo(fmt::format_string<A...> format, A&&... values) {
  logLine(LogLevel::Info, fmt::format(format, std::forward<A>(values)...));
}
template <class... A>
void logNotice(fmt::format_string<A...> format, A&&... values) {
  logLine(LogLevel::Notice, fmt::format(format, std::forward<A>(values)...));
}
template <class... A>
void logWarning(fmt::format_string<A...> format, A&&... values) {
  logLine(LogLevel::Warning, fmt::format(format, std::forward<A>(values)...));
}
template <class... A>
void logError(fmt::format_string<A...> format, A&&... values) {
  logLine(LogLevel::Error, fmt::format(format, std::forward<A>(values)...));
}

std::string textOf(const std::exception_ptr& failure);  // its message, or its type
}  // namespace eng
