#pragma once
#include "Api/Client/IAsyncHttpClient.h"

namespace Quarnel::Api {
// Sends requests over the engine's Http. One that has been sent runs to its end, also when the call is cancelled: it
// may have changed something at the backend.
class PlatformAsyncHttpClient final : public IAsyncHttpClient {
 public:
  eng::Task<IApiResponse> ExecAsync(std::string httpMethod, std::string path, RequestOptions options,
                                    std::shared_ptr<IReadableConfiguration> configuration, ReadContent read) override;
};
}  // namespace Quarnel::Api
