#include "Api/Client/ApiHttpClient.h"

namespace Quarnel::Api {
ApiHttpClient::ApiHttpClient(const char* name, std::shared_ptr<IAsyncHttpClient> asyncClient,
                             std::shared_ptr<IReadableConfiguration> configuration)
    : ExceptionFactory(Configuration::DefaultExceptionFactory),
      AsynchronousClient(std::move(asyncClient)),
      Configuration(std::move(configuration)),
      _name(name) {
  if (!AsynchronousClient)
    throw NullArgumentError("asyncClient may not be null");
  if (!this->Configuration)
    throw NullArgumentError("configuration may not be null");
}

void ApiHttpClient::Complete(OperationRequest& call, Sends sends, const std::vector<std::string>& accepts) const {
  call.AddHeader("Accept", ClientUtils::SelectHeaderAccept(accepts));
  const std::string token = Configuration->AccessToken.value_or("");
  if (sends == Sends::Token && !token.empty())
    call.AddHeader("Authorization", "Bearer " + token);
}
eng::Task<IApiResponse> ApiHttpClient::Send(OperationRequest request, IAsyncHttpClient::ReadContent read) {
  if (!request.missing.empty())
    throw ApiException(
        400, "Missing required parameter '" + request.missing + "' when calling " + _name + "->" + request.name);
  if (request.incomplete)
    std::rethrow_exception(request.incomplete);
  const Factory factory = ExceptionFactory;  // this object may have gone when the reply comes
  IApiResponse response = co_await AsynchronousClient->ExecAsync(
      std::move(request.method), std::move(request.path), std::move(request.options), Configuration, std::move(read));
  if (const std::exception_ptr error = factory ? factory(request.name, response) : nullptr)
    std::rethrow_exception(error);
  co_return response;
}
}  // namespace Quarnel::Api
