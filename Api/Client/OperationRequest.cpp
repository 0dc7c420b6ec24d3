/*
 * Cuts an operation's row into method, path and keys, and files each argument under the next key,
 * those in braces before those of the query, so arguments must come in the row's order.
 */
#include "Api/Client/OperationRequest.h"
#include <algorithm>

namespace Quarnel::Api {
std::string OperationRequest::TakeWord(std::string_view& text, std::string_view end) {
  // Without `end` the whole text is the word, and nothing is left.
  const std::size_t length = std::min(text.find(end), text.size());
  std::string word(text.substr(0, length));
  text.remove_prefix(std::min(length + end.size(), text.size()));
  return word;
}
OperationRequest::OperationRequest(const char* name, std::string_view request, std::string_view parameters)
    : name(name), method(TakeWord(request, " ")), _parameters(parameters) {
  _pathKeys = request.substr(0, request.find('?'));
  path = TakeWord(request, "?");
  _queryKeys = request;
}
std::string OperationRequest::TakeKey() {
  // For "/tanks/{unique_id}/level_up?level" the first call gives "unique_id"; the second finds no
  // brace, which empties `_pathKeys`, and gives "level".
  TakeWord(_pathKeys, "{");
  return _pathKeys.empty() ? TakeWord(_queryKeys, "&") : TakeWord(_pathKeys, "}");
}
void OperationRequest::PutEntries(const TextMultimap& entries) {
  for (const auto& [key, values] : entries)
    if (path.find("{" + key + "}") != path.npos)
      options.PathParameters.emplace_back(key, values.front());
    else
      options.QueryParameters.Add(key, values);
}
void OperationRequest::PutBody(std::string json) {
  AddHeader("Content-Type", ClientUtils::SelectHeaderContentType({"application/json"}));
  options.Data = std::move(json);
}
void OperationRequest::Put(const FileParameter& file) {
  // A file takes no key of the row: its form field is named after the parameter.
  AddHeader("Content-Type", ClientUtils::SelectHeaderContentType({"multipart/form-data"}));
  options.FileParameters.Add(_parameter, file);
}
}  // namespace Quarnel::Api
