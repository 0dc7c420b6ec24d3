#include "Engine/Application/CrashReport.h"
#include <execinfo.h>
#include <unistd.h>
#include <atomic>
#include <csignal>
#include <cstring>
#include <string_view>
#include "Engine/Application/ApplicationServices.h"

namespace eng {
namespace {
std::atomic<const ApplicationServices*> services = nullptr;

void tell(std::string_view text) {
  [[maybe_unused]] const auto written = ::write(STDERR_FILENO, text.data(), text.size());
}
// Only reads what is there, since the crash may have come from anywhere. Should it crash itself, the program ends.
void report(int signal) {
  for (const std::string_view text : {"\nThe program has crashed: ", ::sigabbrev_np(signal), "\n"})
    tell(text);
  void* calls[64];
  ::backtrace_symbols_fd(calls, ::backtrace(calls, 64), STDERR_FILENO);
  if (const ApplicationServices* about = services) {
    for (const std::string_view text : {"version: ", about->version.c_str(), "\n"})
      tell(text);
    for (const auto& [name, value] : about->crashData)
      for (const std::string_view text : {name.c_str(), ": ", value.c_str(), "\n"})
        tell(text);
  }
  ::raise(signal);  // its handler is the system's again
}
}  // namespace

CrashReport::CrashReport(const ApplicationServices& about) {
  services = &about;
  void* first;
  ::backtrace(&first, 1);  // loads what it needs
  struct sigaction handler{};
  handler.sa_handler = report;
  handler.sa_flags = static_cast<int>(SA_RESETHAND | SA_ONSTACK);
  for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
    struct sigaction before{};
    ::sigaction(signal, nullptr, &before);
    if (before.sa_handler == SIG_DFL)  // a checked build has its own
      ::sigaction(signal, &handler, nullptr);
  }
}
CrashReport::~CrashReport() { services = nullptr; }
}  // namespace eng
