// The backend as the rest of the client sees it. What its operations do stands in the lists: GameOperations.h and the
// other two. Each returns a task; an ApiException tells what the backend refused, an eng::HttpError that it was not
// reached, an eng::JsonError that its reply can't be read. Cancelling a task does not take back a request.
#pragma once
#include <memory>
#include "Api/Client/Operation.h"

namespace Quarnel::Api {
// The live events of the signed-in player, in their order. The stream opens with the first `Next`, closes with this
// object, and never opens itself again.
class IUserEventStream {
 public:
  virtual ~IUserEventStream() = default;
  virtual Reply<UserEvent> Next() = 0;  // none: the stream has ended, for whatever reason
};

#define OPEN(Result, Name, request, parameters, ...) virtual Reply<Result> Name##Async parameters = 0;
#define SIGNED OPEN
class IGameAuthApiAsync {
 public:
  virtual ~IGameAuthApiAsync() = default;
#include "Api/Client/AuthOperations.h"
};
class IGameApiAsync {
 public:
  virtual ~IGameApiAsync() = default;
  virtual std::unique_ptr<IUserEventStream> ProfileEvents() = 0;
#include "Api/Client/GameOperations.h"
};
class ICommonApiAsync {
 public:
  virtual ~ICommonApiAsync() = default;
#include "Api/Client/CommonOperations.h"
};
#undef OPEN
#undef SIGNED

class IGameClient {
 public:
  virtual ~IGameClient() = default;
  virtual void SetAccessToken(Text accessToken) = 0;  // of all requests from now on
  virtual IGameAuthApiAsync& Auth() = 0;
  virtual IGameApiAsync& Game() = 0;
  virtual ICommonApiAsync& Common() = 0;
};
}  // namespace Quarnel::Api
