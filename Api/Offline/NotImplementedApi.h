// All operations of the backend, each of which fails at the call. What derives from this builds some of them.
#pragma once
#include <stdexcept>
#include "Api/Client/IGameClient.h"

namespace Quarnel::Api {
struct NotImplementedError : std::logic_error {
  explicit NotImplementedError(const std::string& operation) : std::logic_error(operation + " is not implemented") {}
};

#define OPEN(Result, Name, request, parameters, ...) \
  Reply<Result> Name##Async parameters override { return Refuse<Result>(#Name __VA_OPT__(, ) __VA_ARGS__); }
#define SIGNED OPEN
class NotImplementedApi : public IGameAuthApiAsync, public IGameApiAsync, public ICommonApiAsync {
 public:
#include "Api/Client/AuthOperations.h"
#include "Api/Client/CommonOperations.h"
#include "Api/Client/GameOperations.h"

 private:
  template <class Result>
  static Reply<Result> Refuse(const char* operation, const auto&...) {
    throw NotImplementedError(operation);
  }
};
#undef OPEN
#undef SIGNED
}  // namespace Quarnel::Api
