#pragma once
#include <stdexcept>
#include "Api/Client/Multimap.h"
#include "Api/Client/Operation.h"

namespace Quarnel::Api {
struct IApiResponse {
  int StatusCode = 0;
  Text ErrorText;                  // the body of a reply that is no success
  std::string RawContent;          // the body of every reply
  Optional<TextMultimap> Headers;  // never filled
  TextMultimap Cookies;            // nor are they
};
template <class T>
struct ApiResponse : IApiResponse {
  DataOf<T> Data{};
};
template <>
struct ApiResponse<void> : ApiResponse<Any> {};

// The backend has refused a request, or it lacks an argument and was not sent.
class ApiException : public std::runtime_error {
 public:
  ApiException(int errorCode, const std::string& message, Text errorContent = {})
      : std::runtime_error(message), ErrorCode(errorCode), ErrorContent(std::move(errorContent)) {}
  // The backend has decided: the same request would be refused again. Otherwise it may just not have been able to.
  bool IsRefusal() const { return ErrorCode / 100 == 4 && ErrorCode != 408 && ErrorCode != 429; }
  int ErrorCode;      // the HTTP status; 400 for an argument
  Text ErrorContent;  // the reply's body
  Optional<TextMultimap> Headers;
};
}  // namespace Quarnel::Api
