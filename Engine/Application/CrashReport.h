#pragma once

namespace eng {
class ApplicationServices;

// While there is one, a crash tells on the standard error stream what it was, where, and the services' crashData. The
// program then ends as it would have without.
class CrashReport {
 public:
  explicit CrashReport(const ApplicationServices& about);
  CrashReport(const CrashReport&) = delete;
  ~CrashReport();
};
}  // namespace eng
