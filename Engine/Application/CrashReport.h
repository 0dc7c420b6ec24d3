#pragma once
#include "Engine/Base/CrashStack.h"

namespace eng {
class ApplicationServices;

// While there is one, a crash tells on the standard error stream what it was, where, and the services' crashData. The
// program then ends as it would have without. Made by the main thread; each other thread that lives long has a
// CrashStack of its own.
class CrashReport {
 public:
  explicit CrashReport(const ApplicationServices& about);
  CrashReport(const CrashReport&) = delete;
  ~CrashReport();

 private:
  CrashStack stack_;
};
}  // namespace eng
