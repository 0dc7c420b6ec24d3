/*
 * Demangles type names through the C++ ABI and falls back to the raw name where that fails.
 */
#include "Engine/Base/TypeName.h"
#include <cxxabi.h>
#include <cstdlib>
#include <memory>

namespace eng {
std::string typeName(const std::type_info& type) {
  int failed = 0;
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &failed), std::free);
  return name ? name.get() : type.name();
}
}  // namespace eng
