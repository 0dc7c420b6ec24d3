/*
 * Takes each line to the log of the running engine, or to standard error when none runs.
 */
#include "Engine/Base/Log.h"
#include <cxxabi.h>
#include <unistd.h>
#include <atomic>
#include "Engine/Base/Context.h"
#include "Engine/Base/TerminalLog.h"
#include "Engine/Base/TypeName.h"

namespace eng {
// Atomic, since engines on several threads share it.
static std::atomic<LogLevel> leastShown = LogLevel::Info;
void showLogFrom(LogLevel least) { leastShown = least; }
static void toStandardError(LogLevel level, const std::string& text) {
  static TerminalLog& stream = *new TerminalLog(STDERR_FILENO);  // for what is told while the program ends, too
  // Only this stream filters; a target that replaces it receives every level.
  if (level >= leastShown)
    stream.write(level, text);
}
Log::Log() : target(toStandardError) {}
void Log::write(LogLevel level, const std::string& text) const {
  if (target)
    target(level, text);
}
void logLine(LogLevel level, const std::string& text) {
  Context* context = Context::currentOrNone();
  context ? context->log.write(level, text) : toStandardError(level, text);
}
std::string textOf(const std::exception_ptr& failure) {
  try {
    // Thrown again just to learn its type, so `failure` must not be null.
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    // This call knows the type only while the exception is being handled.
    return typeName(*abi::__cxa_current_exception_type());
  }
}
}  // namespace eng
