/*
 * Gives the calling thread 64 KiB as an alternate signal stack, unless it already has one.
 */
#include "Engine/Base/CrashStack.h"
#include <csignal>

namespace eng {
CrashStack::CrashStack() {
  constexpr std::size_t size = 1 << 16;
  stack_t before{};
  ::sigaltstack(nullptr, &before);
  if (!(before.ss_flags & SS_DISABLE))
    return;
  memory_ = std::make_unique_for_overwrite<char[]>(size);
  const stack_t own{.ss_sp = memory_.get(), .ss_flags = 0, .ss_size = size};
  ::sigaltstack(&own, nullptr);
}
CrashStack::~CrashStack() {
  const stack_t none{.ss_sp = nullptr, .ss_flags = SS_DISABLE, .ss_size = 0};
  // Switched off only if it was set here, and before memory_ is freed.
  if (memory_)
    ::sigaltstack(&none, nullptr);
}
}  // namespace eng
