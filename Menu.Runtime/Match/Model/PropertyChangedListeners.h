#pragma once
#include <map>
#include <string>
#include "Engine/Reactive/Reactive.h"

namespace Quarnel::Menu {
template <class T>
class PropertyChangedListeners {  // tells of changes by the names of what has changed
 public:
  template <class F>  // calls `onChange(name, value)`
  void AddListener(eng::Subscriptions& owner, const std::string& nameProperty, F onChange) {
    owner.on(_listeners[nameProperty],
             [nameProperty, onChange = std::move(onChange)](const T& value) { onChange(nameProperty, value); });
  }
  void Invoke(const std::string& nameProperty, const T& value) {
    if (const auto found = _listeners.find(nameProperty); found != _listeners.end())
      found->second(value);
  }

 private:
  std::map<std::string, eng::Stream<T>> _listeners;
};
}  // namespace Quarnel::Menu
