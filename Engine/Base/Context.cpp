/*
 * Holds an engine's services in two lists: services_ finds an object by its index, and owners_
 * keeps them alive in order of arrival, so that endServices can go backwards.
 */
#include "Engine/Base/Context.h"
#include <algorithm>
#include <stdexcept>
#include <string>
#include "Engine/Base/TypeName.h"

namespace eng {
thread_local constinit Context* Context::current_ = nullptr;

Context::~Context() { endServices(); }
Context& Context::current() { return current_ ? *current_ : throw std::logic_error("no engine is running here"); }

std::size_t Context::nextServiceIndex() {
  static std::size_t count = 0;
  return count++;
}
void Context::put(std::size_t index, std::shared_ptr<void> service, void* object) {
  if (services_.size() <= index)
    services_.resize(index + 1);
  services_[index] = object;
  // A replacement takes over the place of the one before in the order of ending.
  auto it = std::ranges::find(owners_, index, &Owner::index);
  if (it == owners_.end())
    owners_.push_back({index, std::move(service)});
  else
    std::swap(it->service, service);  // the one before ends when this returns
}
void Context::missing(const std::type_info& type) {
  throw std::logic_error("this engine has no service " + typeName(type));
}
void Context::endServices() {
  // Destructors that call the() must reach this engine.
  Scope scope(this);
  while (!owners_.empty()) {
    Owner last = std::move(owners_.back());
    // Taken out before it ends, because its destructor may request a new service and so add to
    // owners_; the loop then ends that one too.
    owners_.pop_back();
    last.service.reset();  // can still be found while it ends
    services_[last.index] = nullptr;
  }
}
}  // namespace eng
