#include "Engine/Base/Log.h"
#include <cxxabi.h>
#include <cstdio>
#include <memory>
#include "Engine/Base/Context.h"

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
    int failed = 0;
    const char* name = abi::__cxa_current_exception_type()->name();
    std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(name, nullptr, nullptr, &failed), std::free);
    return plain ? plain.get() : name;
  }
}
}  // namespace eng
