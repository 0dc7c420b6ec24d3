// The backend over HTTP. Beside the operations of the interfaces, each group has them in a detailed form that yields
// the whole response: UserBuyStoreWithHttpInfoAsync.
#pragma once
#include "Api/Client/ApiHttpClient.h"
#include "Api/Client/IGameClient.h"

namespace Quarnel::Api {
// Makes two methods of one entry: UserBuyStore becomes UserBuyStoreAsync and
// UserBuyStoreWithHttpInfoAsync, both with `int id`. Both build the same Request, from the name,
// the request line, the text "id" and the value of id; only Plain or Detailed differs. The
// parentheses around the parameters keep their commas together, but a Result with a comma of its
// own would be split. __VA_OPT__ drops the comma when there are no arguments, and the text is then
// empty.
#define FORMS(sends, Result, Name, request, parameters, ...)                                                  \
  Reply<Result> Name##Async parameters override {                                                             \
    return Plain<Result>(Request<Result>(sends, #Name, request, #__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__));    \
  }                                                                                                           \
  eng::Task<ApiResponse<Result>> Name##WithHttpInfoAsync parameters {                                         \
    return Detailed<Result>(Request<Result>(sends, #Name, request, #__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__)); \
  }
// These two differ only in the Sends value. They have to be defined before the lists are included
// below, and are removed afterwards so that the short names don't leak into other headers.
#define OPEN(...) FORMS(Sends::NoToken, __VA_ARGS__)
#define SIGNED(...) FORMS(Sends::Token, __VA_ARGS__)
// The list is included inside the class and after `public:`, so its entries become public members.
// Each plain form is an override: an operation that the interface lacks doesn't compile.
class GameAuthApiHttpClient final : public IGameAuthApiAsync, public ApiHttpClient {
 public:
  GameAuthApiHttpClient(std::shared_ptr<IAsyncHttpClient> asyncClient,
                        std::shared_ptr<IReadableConfiguration> configuration)
      : ApiHttpClient("GameAuthApi", std::move(asyncClient), std::move(configuration)) {}
#include "Api/Client/AuthOperations.h"
};
class GameApiHttpClient final : public IGameApiAsync, public ApiHttpClient {
 public:
  GameApiHttpClient(std::shared_ptr<IAsyncHttpClient> asyncClient,
                    std::shared_ptr<IReadableConfiguration> configuration)
      : ApiHttpClient("GameApi", std::move(asyncClient), std::move(configuration)) {}
  // Defined in the .cpp file, so that this header needn't include the stream's class. The list
  // below also has an entry ProfileEvents, but its methods end in Async or WithHttpInfoAsync and
  // don't clash.
  std::unique_ptr<IUserEventStream> ProfileEvents() override;
#include "Api/Client/GameOperations.h"
};
class CommonApiHttpClient final : public ICommonApiAsync, public ApiHttpClient {
 public:
  CommonApiHttpClient(std::shared_ptr<IAsyncHttpClient> asyncClient,
                      std::shared_ptr<IReadableConfiguration> configuration)
      : ApiHttpClient("CommonApi", std::move(asyncClient), std::move(configuration)) {}
#include "Api/Client/CommonOperations.h"
};
#undef OPEN
#undef SIGNED
#undef FORMS

class GameClientHttp final : public IGameClient {
 public:
  GameClientHttp(std::shared_ptr<IAsyncHttpClient> transport, std::string basePath);
  // Writes into the configuration that the groups share, so they needn't be built again after
  // signing in. An empty Text takes the token away.
  void SetAccessToken(Text accessToken) override { _configuration->AccessToken = std::move(accessToken); }
  // Returns the concrete class instead of the interface, so whoever holds a GameClientHttp can
  // reach the WithHttpInfo forms. The reference is valid as long as this object.
  GameAuthApiHttpClient& Auth() override { return _auth; }
  GameApiHttpClient& Game() override { return _game; }
  CommonApiHttpClient& Common() override { return _common; }
  IReadableConfiguration& Configuration() const { return *_configuration; }

 private:
  // Has to be declared before the groups, because members are initialised in this order and the
  // groups are given this pointer. Api:: is needed since the method Configuration hides the type's
  // name within the class.
  const std::shared_ptr<Api::Configuration> _configuration;
  GameAuthApiHttpClient _auth;
  GameApiHttpClient _game;
  CommonApiHttpClient _common;
};
}  // namespace Quarnel::Api
