// Finds the addresses of a host by its name, without waiting: the system's own look-up may take many seconds.
#pragma once
#include <atomic>
#include <memory>
#include "Engine/Transport/Endpoint.h"

namespace eng {
class HostLookup {
 public:
  HostLookup(std::string host, std::uint16_t port);
  bool done() const { return state_->done; }
  // Once it is done; none when there is no such host.
  const std::vector<Endpoint>& found() const { return state_->found; }

 private:
  struct State {
    std::atomic<bool> done = false;
    std::vector<Endpoint> found;
  };
  std::shared_ptr<State> state_ = std::make_shared<State>();  // a look-up that nobody needs any more finishes alone
};
}  // namespace eng
