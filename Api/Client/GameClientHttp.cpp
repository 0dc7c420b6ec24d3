#include "Api/Client/GameClientHttp.h"
#include "Api/Client/UserEventStream.h"

namespace Quarnel::Api {
static std::shared_ptr<Configuration> NewConfiguration(std::string basePath) {
  auto configuration = std::make_shared<Configuration>();
  configuration->BasePath = std::move(basePath);
  return configuration;
}
GameClientHttp::GameClientHttp(std::shared_ptr<IAsyncHttpClient> transport, std::string basePath)
    : configuration_(NewConfiguration(std::move(basePath))),
      auth_(transport, configuration_),
      game_(transport, configuration_),
      common_(transport, configuration_) {}

std::unique_ptr<IUserEventStream> GameApiHttpClient::ProfileEvents() {
  return std::make_unique<UserEventStream>(Configuration);
}
}  // namespace Quarnel::Api
