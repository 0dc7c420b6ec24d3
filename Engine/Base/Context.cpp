#include "Engine/Base/Context.h"
#include <cxxabi.h>
#include <algorithm>
#include <stdexcept>
#include <string>

namespace eng {
thread_local constinit Context* Context::current_ = nullptr;

Context::~Context() { endServices(); }
Context& Context::current() { return current_ ? *current_ : throw std::logic_error("no engine is running here"); }

void* Context::find(std::type_index type) const {
  auto it = std::ranges::find(services_, type, &Service::type);
  return it == services_.end() ? nullptr : it->object;
}
void Context::put(std::type_index type, std::shared_ptr<void> owner, void* object) {
  auto it = std::ranges::find(services_, type, &Service::type);
  if (it == services_.end()) {
    services_.push_back({type, std::move(owner), object});
    return;
  }
  it->object = object;
  auto before = std::exchange(it->owner, std::move(owner));  // ends last: it may look at the list
}
void Context::missing(std::type_index type) {
  int failed = 0;
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &failed), std::free);
  throw std::logic_error("this engine has no service " + std::string(name ? name.get() : type.name()));
}
void Context::endServices() {
  Scope scope(this);
  while (!services_.empty()) {
    auto last = std::move(services_.back().owner);
    last.reset();  // still in the list: what it uses while it ends may ask for it
    services_.pop_back();
  }
}
}  // namespace eng
