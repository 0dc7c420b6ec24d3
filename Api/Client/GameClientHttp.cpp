/*
 * Builds the HTTP client out of three groups of operations that share one transport and one
 * configuration, and opens the stream of the player's events.
 */
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/UserEventStream.h"

namespace Quarnel::Api {
static std::shared_ptr<Configuration> NewConfiguration(std::string basePath) {
  auto configuration = std::make_shared<Configuration>();
  configuration->BasePath = std::move(basePath);
  return configuration;
}
// Every group receives the same pointer, not a copy, so a later change of the token reaches them
// all. They see the object as read-only.
GameClientHttp::GameClientHttp(std::shared_ptr<IAsyncHttpClient> transport, std::string basePath)
    : _configuration(NewConfiguration(std::move(basePath))),
      _auth(transport, _configuration),
      _game(transport, _configuration),
      _common(transport, _configuration) {}

// Each call makes a new stream, which belongs to the caller.
std::unique_ptr<IUserEventStream> GameApiHttpClient::ProfileEvents() {
  return std::make_unique<UserEventStream>(Configuration);
}
}  // namespace Quarnel::Api
