/*
 * Turns a method, a path with places in braces and the options into one request of the engine's
 * Http, waits for the reply and hands a success to `read`. Method and path values are checked
 * first, and what the checks throw ends the call before anything is sent. A refusal by the backend
 * is no exception here: it comes back as a response with `ErrorText`.
 */
#include "Api/Client/PlatformAsyncHttpClient.h"
#include <algorithm>
#include "Api/Client/ClientUtils.h"
#include "Engine/Http/Http.h"

namespace Quarnel::Api {
static void CheckMethod(const std::string& method) {
  // The comparison minds case: "get" is refused.
  if (!std::ranges::count(
          std::initializer_list<const char*>{"GET", "HEAD", "POST", "PUT", "DELETE", "PATCH", "OPTIONS"}, method))
    throw std::invalid_argument("http method not supported: " + method);
}
static std::string FormatPath(std::string path, const RequestOptions& options) {
  for (const auto& [key, value] : options.PathParameters) {
    if (value == "." || value == "..")  // servers take them for steps within the path
      throw std::invalid_argument("\"" + value + "\" can't stand for " + key + " in an address");
    const std::string place = "{" + key + "}", text = ClientUtils::UrlEncode(value);
    // Moving on by the length of the inserted text keeps that text from being searched for the
    // place again.
    for (std::size_t at = 0; (at = path.find(place, at)) != path.npos; at += text.size())
      path.replace(at, place.size(), text);
  }
  return path;
}
static std::string CreateQueryParameters(const RequestOptions& options) {
  std::string query;
  // A key is repeated for each of its values: level 3 and ids a and b give "?level=3&ids=a&ids=b".
  for (const auto& [key, values] : options.QueryParameters)
    for (const std::string& value : values)
      query += (query.empty() ? "?" : "&") + key + "=" + ClientUtils::UrlEncode(value);
  return query;
}

eng::Task<IApiResponse> PlatformAsyncHttpClient::ExecAsync(std::string httpMethod, std::string path,
                                                           RequestOptions options,
                                                           std::shared_ptr<IReadableConfiguration> configuration,
                                                           ReadContent read) {
  CheckMethod(httpMethod);
  eng::HttpRequest request{
      .method = std::move(httpMethod),
      .address = configuration->BasePath + FormatPath(std::move(path), options) + CreateQueryParameters(options),
      .body = std::move(options.Data),
      .completes = true};
  // Has to come before the headers are copied into the request. A type that the caller has set
  // wins.
  if (request.body && !options.HeaderParameters.ContainsKey("Content-Type"))
    options.HeaderParameters.Add("Content-Type", std::string("application/json; charset=utf-8"));
  for (const auto& [name, values] : options.HeaderParameters)
    for (const std::string& value : values)
      request.headers.push_back({name, value});
  for (const auto& [field, files] : options.FileParameters)
    for (const FileParameter& file : files)
      request.parts.push_back({field, file.Name, file.ContentType, file.Content});

  eng::HttpReply reply = co_await eng::the<eng::Http>().send(std::move(request));
  IApiResponse response{.StatusCode = reply.status, .RawContent = std::move(reply.body)};
  // 304 goes on to `read` like a success; a 404 skips it, and its body becomes the error text.
  if ((reply.status < 200 || reply.status > 299) && reply.status != 304) {
    response.ErrorText = response.RawContent;
    co_return response;
  }
  try {
    read(response.RawContent);
  } catch (const std::exception& e) {
    eng::logError("{}", e.what());
    throw;
  }
  co_return response;
}
}  // namespace Quarnel::Api
