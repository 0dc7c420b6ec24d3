// The functions that take messages. A message is any type with a Wire; its number is the hash of its name.
#pragma once
#include <functional>
#include <map>
#include "Engine/Net/NetMessages.h"

namespace eng {
template <class... From>  // who sent it, where that matters
class NetHandlers {
 public:
  // Replaces the handler that the type had. Throws when another type has the same number.
  template <class M, class F>
  void set(F handler) {
    const std::string name = Wire<M>::name();
    auto& place = handlers_[messageId<M>()];
    if (!place.name.empty() && place.name != name)
      throw std::logic_error("two messages have the same number on the wire: " + place.name + " and " + name);
    place = {name, [handler = std::move(handler)](From... from, Reader& r) { handler(from..., messageIn<M>(r)); }};
  }
  template <class M>
  void remove() {
    handlers_.erase(messageId<M>());
  }
  // Without a handler the message can't be read past, and neither can what follows it.
  void run(std::uint16_t id, From... from, Reader& r) const {
    auto it = handlers_.find(id);
    if (it == handlers_.end())
      throw BadData("there is no message " + std::to_string(id));
    const auto run = it->second.run;  // may be replaced while it runs
    run(from..., r);
  }

 private:
  struct Handler {
    std::string name;
    std::function<void(From..., Reader&)> run;
  };
  std::map<std::uint16_t, Handler> handlers_;
};
}  // namespace eng
