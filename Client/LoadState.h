// How far data is that was asked of the backend.
#pragma once
#include <exception>

namespace Quarnel::Client {
struct LoadState {
  enum Kind { Loading, Failed, Here };
  Kind kind = Loading;
  std::exception_ptr failure = {};  // why it has failed
  bool operator==(const LoadState&) const = default;
};
}  // namespace Quarnel::Client
