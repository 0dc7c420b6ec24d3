/*
 * Matches a call against a request pattern and collects its texts in the order in which `Take`
 * hands them out. `Of` fills one entry for each `{}` step and then one for each key, while the
 * body is kept whole for records and for `ReadFile`.
 */
#include "Api/StandIn/CallArguments.h"
#include <charconv>

namespace Quarnel::Api::StandIn {
static std::string Decoded(std::string_view text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned code = 0;
    const char* digits = text.data() + i + 1;
    // "%41" becomes "A". A percent sign without two hexadecimal digits after it stays as it is, so
    // "100%" survives.
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
      result += static_cast<char>(code);
      i += 2;
    } else {
      result += text[i];
    }
  }
  return result;
}
static std::pair<std::string_view, std::string_view> Cut(std::string_view text, char at) {
  // Without the sign, the first part is the whole text and the second is empty. Only the first
  // sign cuts: "a=b=c" gives "a" and "b=c".
  const std::size_t place = std::min(text.find(at), text.size());
  return {text.substr(0, place), text.substr(std::min(place + 1, text.size()))};
}

std::optional<CallArguments> CallArguments::Of(std::string_view request, const HttpCall& call) {
  const auto [method, address] = Cut(request, ' ');
  const auto [path, keys] = Cut(address, '?');
  const auto [calledPath, query] = Cut(call.target, '?');
  // Split before decoding, so "%2F" inside a step doesn't make two of it.
  const auto steps = eng::split(path, '/'), calledSteps = eng::split(calledPath, '/');
  if (method != call.method || steps.size() != calledSteps.size())
    return {};
  CallArguments arguments;
  arguments._body = call.body;
  for (std::size_t i = 0; i < steps.size(); ++i)
    if (steps[i].starts_with('{'))
      arguments._values.push_back({Decoded(calledSteps[i])});
    else if (steps[i] != calledSteps[i])
      return {};
  for (const std::string_view key : eng::split(keys, '&')) {
    // A key the query lacks still gets an empty entry, or later arguments would move up. A
    // repeated key gathers all its values, and unknown names are ignored.
    Texts& texts = arguments._values.emplace_back();
    for (const std::string_view entry : eng::split(query, '&'))
      if (const auto [name, value] = Cut(entry, '='); name == key)
        texts.push_back(Decoded(value));
  }
  return arguments;
}
FileParameter CallArguments::ReadFile() const {
  // The line break before the closing boundary belongs to the boundary and not to the file.
  const std::string boundary = "\r\n" + _body.substr(0, _body.find("\r\n"));  // the body begins with it
  const std::size_t head = _body.find("\r\n\r\n");
  const std::size_t end = head == _body.npos ? _body.npos : _body.find(boundary, head + 4);
  if (end == _body.npos)
    throw Refusal{400, "The form has no file"};
  return {.Content = _body.substr(head + 4, end - head - 4)};
}
}  // namespace Quarnel::Api::StandIn
