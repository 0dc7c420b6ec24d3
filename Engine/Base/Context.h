// The clocks, log, random numbers and services of one engine. Several engines live in one process, each with a context
// of its own; `Context::current()` is the one whose frame is running.
#pragma once
#include <memory>
#include <typeinfo>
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

  // The one T of this engine, found as fast as an element of an array. The first request makes it, unless `provide` has
  // set another one, which may be of a class derived from T: so tests replace the services of the outside world.
  // Services end in the reverse order.
  template <class T>
  T& service() {
    if (T* found = serviceOrNone<T>()) [[likely]]
      return *found;
    if constexpr (std::is_default_constructible_v<T>)
      return provide(std::make_unique<T>());
    else
      missing(typeid(T));
  }
  template <class T>
  T* serviceOrNone() const {
    const std::size_t index = serviceIndex<T>;
    return index < services_.size() ? static_cast<T*>(services_[index]) : nullptr;
  }
  template <class T>
  T& provide(std::unique_ptr<T> service) {
    T& result = *service;
    put(serviceIndex<T>, std::shared_ptr<T>(std::move(service)), &result);
    return result;
  }

 protected:
  void endServices();  // for an engine that must still be whole while they end

 private:
  struct Owner {
    std::size_t index;
    std::shared_ptr<void> service;
  };
  static std::size_t nextServiceIndex();
  template <class T>
  static inline const std::size_t serviceIndex = nextServiceIndex();  // counted before the program's first engine
  void put(std::size_t index, std::shared_ptr<void> service, void* object);
  [[noreturn]] static void missing(const std::type_info& type);
  static thread_local constinit Context* current_;
  std::vector<void*> services_;  // by index
  std::vector<Owner> owners_;    // in the order in which they came
};

// The service T of the current engine.
template <class T>
T& the() {
  return Context::current().service<T>();
}
}  // namespace eng
