#pragma once
#include "Api/Client/IAsyncHttpClient.h"

namespace Quarnel::Api {
// Writes every request and its reply to the log, with *** in place of what would let others act for the player.
class AsyncHttpClientLogger final : public IAsyncHttpClient {
 public:
  explicit AsyncHttpClientLogger(std::shared_ptr<IAsyncHttpClient> next) : _next(std::move(next)) {}
  eng::Task<IApiResponse> ExecAsync(std::string httpMethod, std::string path, RequestOptions options,
                                    std::shared_ptr<IReadableConfiguration> configuration, ReadContent read) override;

 private:
  const std::shared_ptr<IAsyncHttpClient> _next;
};

std::string FormatHeaders(const TextMultimap& headerParameters);

// The values of members with these names become ***, at any depth and in text that isn't whole JSON too.
std::string MaskMembers(std::string_view json, const std::vector<std::string_view>& names);
}  // namespace Quarnel::Api
