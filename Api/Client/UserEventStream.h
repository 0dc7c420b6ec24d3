/*
 * Declares the reader of the backend's event connection, whose member `Next` opens the queue and
 * whose static `Next` waits on it.
 */
#pragma once
#include "Api/Client/Configuration.h"
#include "Api/Client/IGameClient.h"
#include "Engine/Http/Http.h"

namespace Quarnel::Api {
// The live events as the backend sends them.
class UserEventStream final : public IUserEventStream {
 public:
  explicit UserEventStream(std::shared_ptr<IReadableConfiguration> configuration)
      : _configuration(std::move(configuration)) {}
  Reply<UserEvent> Next() override;

 private:
  using Messages = std::shared_ptr<eng::Queue<eng::HttpEvent>>;
  static Reply<UserEvent> Next(Messages messages);
  const std::shared_ptr<IReadableConfiguration> _configuration;
  // Null until the first `Next`, then kept, so that later calls don't open another connection.
  Messages _messages;
};
}  // namespace Quarnel::Api
