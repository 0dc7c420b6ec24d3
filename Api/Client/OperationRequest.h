// The request of one call: it begins as an operation's row in the lists, then `Add` takes the arguments from left to
// right.
#pragma once
#include "Api/Client/ClientUtils.h"
#include "Api/Client/Operation.h"
#include "Api/Client/RequestOptions.h"

namespace Quarnel::Api {
class OperationRequest {
 public:
  // `request` as in "POST /game/me/tanks/{unique_id}/level_up?level", `parameters` as in "uniqueId, level".
  OperationRequest(const char* name, std::string_view request, std::string_view parameters);

  template <class T>
  void Add(const T& argument) {
    _parameter = TakeWord(_parameters, ", ");
    Put(argument);
  }
  void AddHeader(const std::string& header, const Text& value) { options.HeaderParameters.Add(header, value); }

  std::string name, method, path;
  RequestOptions options;
  // Why it must not be sent:
  std::string missing;            // the first needed argument that is absent
  std::exception_ptr incomplete;  // the body lacks a required member

 private:
  template <class T>
  void Put(const T& value) {
    PutEntries(ClientUtils::ParameterToMultiMap("", TakeKey(), value));
  }
  template <class T>
  void Put(const List<T>& values) {
    const std::string key = TakeKey();
    if (values)
      PutEntries(ClientUtils::ParameterToMultiMap("multi", key, *values));
  }
  template <class T>
  void Put(const Optional<T>& value) {
    if (value)
      Put(*value);
    else
      TakeKey();
  }
  template <class T>
  void Put(const Needed<T>& value) {
    if (value)
      Put(*value);
    else if (missing.empty())
      missing = _parameter;
  }
  template <IsRecord R>
  void Put(const R& body) try {
    PutBody(ToJson(Create(body), JsonMode::Transport));
  } catch (const NullArgumentError&) {
    incomplete = std::current_exception();
  }
  void Put(const FileParameter& file);
  void PutBody(std::string json);
  void PutEntries(const TextMultimap& entries);  // into the path or the query
  std::string TakeKey();
  static std::string TakeWord(std::string_view& text, std::string_view end);

  std::string_view _parameters, _pathKeys, _queryKeys;  // not taken yet
  std::string _parameter;
};
}  // namespace Quarnel::Api
