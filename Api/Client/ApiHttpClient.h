// The base of the backend's groups of operations: how a call is sent, and how its reply becomes a result or an error.
#pragma once
#include "Api/Client/IAsyncHttpClient.h"
#include "Api/Client/OperationRequest.h"
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
class ApiHttpClient {
 public:
  using Factory = std::function<std::exception_ptr(const std::string& operation, const IApiResponse& response)>;

  ApiHttpClient(const char* name, std::shared_ptr<IAsyncHttpClient> asyncClient,
                std::shared_ptr<IReadableConfiguration> configuration);

  Factory ExceptionFactory;  // says which responses are errors; without it none is
  std::shared_ptr<IAsyncHttpClient> AsynchronousClient;
  std::shared_ptr<IReadableConfiguration> Configuration;

 protected:
  enum class Sends { Token, NoToken };

  template <class Result, class... A>
  OperationRequest Request(Sends sends, const char* name, const char* request, const char* parameters,
                           const A&... arguments) const {
    OperationRequest call(name, request, parameters);
    (call.Add(arguments), ...);
    Complete(call, sends, Accepts<Result>());
    return call;
  }
  template <class T>
  eng::Task<ApiResponse<T>> Detailed(OperationRequest request) {
    const auto data = std::make_shared<DataOf<T>>();
    ApiResponse<T> response;
    static_cast<IApiResponse&>(response) =
        co_await Send(std::move(request), [data](const std::string& body) { ReadData<T>(body, *data); });
    response.Data = std::move(*data);
    co_return response;
  }
  template <class T>
  Reply<T> Plain(OperationRequest request) {
    co_return std::move((co_await Detailed<T>(std::move(request))).Data);
  }

 private:
  template <class T>
  static std::vector<std::string> Accepts() {
    if constexpr (std::is_void_v<T>)
      return {};
    else
      return {std::is_same_v<T, UserEvent> ? "text/event-stream" : "application/json"};
  }
  template <class T>
  static void ReadData(const std::string& body, DataOf<T>& data) {
    if (body.empty() && !std::is_enum_v<T>)
      return;
    ReadText(body, [&](eng::JsonValue& json) {
      if (json.isNull())
        return;
      if constexpr (IsRecord<T>) {
        T record;
        T::Table().Read(&record, json, JsonMode::Transport);
        data = std::move(record);
      } else {
        Rules<T>::Read(data, json, JsonMode::Transport);
      }
    });
  }
  void Complete(OperationRequest& call, Sends sends, const std::vector<std::string>& accepts) const;
  eng::Task<IApiResponse> Send(OperationRequest request, IAsyncHttpClient::ReadContent read);
  const char* _name;
};

// Operations without a result: the detailed form yields whatever the backend has sent.
template <>
inline eng::Task<ApiResponse<void>> ApiHttpClient::Detailed<void>(OperationRequest request) {
  co_return ApiResponse<void>{co_await Detailed<Any>(std::move(request))};
}
template <>
inline Reply<void> ApiHttpClient::Plain<void>(OperationRequest request) {
  co_await Detailed<void>(std::move(request));
}
}  // namespace Quarnel::Api
