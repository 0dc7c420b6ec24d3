// What belongs to one engine and not to the process: its clocks, log, random numbers and services. Several engines live
// in one process, each with a context of its own; `Context::current()` is the one whose frame is running.
#pragma once
#include <memory>
#include <typeindex>
#include <utility>
#include <vector>
#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Random.h"

namespace eng {
class Context {
 public:
  Context() = default;
  Context(const Context&) = delete;
  virtual ~Context();

  static Context& current();  // throws outside of every engine
  static Context* currentOrNone() { return current_; }

  // Makes a context the current one for as long as this lives.
  class Scope {
   public:
    explicit Scope(Context* now) : before_(std::exchange(current_, now)) {}
    explicit Scope(Context& now) : Scope(&now) {}
    Scope(const Scope&) = delete;
    ~Scope() { current_ = before_; }

   private:
    Context* before_;
  };

  Clock clock;
  Log log;
  Random random;

  // The one T of this engine. The first request makes it, unless `provide` has set another one, which may be of a
  // class derived from T: so tests replace the services of the outside world. Services end in the reverse order.
  template <class T>
  T& service() {
    if (void* found = find(typeid(T)))
      return *static_cast<T*>(found);
    if constexpr (std::is_default_constructible_v<T>)
      return provide(std::make_unique<T>());
    else
      missing(typeid(T));
  }
  template <class T>
  T* serviceOrNone() {
    return static_cast<T*>(find(typeid(T)));
  }
  template <class T>
  T& provide(std::unique_ptr<T> service) {
    T& result = *service;
    put(typeid(T), std::shared_ptr<T>(std::move(service)), &result);
    return result;
  }

 protected:
  void endServices();  // for an engine that must still be whole while they end

 private:
  struct Service {
    std::type_index type;
    std::shared_ptr<void> owner;
    void* object;
  };
  void* find(std::type_index type) const;
  void put(std::type_index type, std::shared_ptr<void> owner, void* object);
  [[noreturn]] static void missing(std::type_index type);
  static thread_local constinit Context* current_;
  std::vector<Service> services_;
};

// The service T of the current engine.
template <class T>
T& the() {
  return Context::current().service<T>();
}
}  // namespace eng
