#pragma once
#include <functional>
#include <memory>
#include "Api/Client/Configuration.h"
#include "Api/Client/RequestOptions.h"

namespace Quarnel::Api {
// The seam between the operations and the network.
class IAsyncHttpClient {
 public:
  virtual ~IAsyncHttpClient() = default;

  // Gets the body of a success, and fails the request when that can't be read.
  using ReadContent = std::function<void(const std::string& body)>;

  // `path` has its parameters still in braces. A reply with any status is a response.
  virtual eng::Task<IApiResponse> ExecAsync(std::string httpMethod, std::string path, RequestOptions options,
                                            std::shared_ptr<IReadableConfiguration> configuration,
                                            ReadContent read) = 0;
};
}  // namespace Quarnel::Api
