#include "Engine/Base/Log.h"
#include <cxxabi.h>
#include <cstdio>
#include "Engine/Base/Context.h"
#include "Engine/Base/TypeName.h"

namespace eng {
static void toStandardError(LogLevel level, const std::string& text) {
  constexpr const char* names[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%s\n", names[int(level)], text.c_str());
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
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return typeName(*abi::__cxa_current_exception_type());
  }
}
}  // namespace eng
