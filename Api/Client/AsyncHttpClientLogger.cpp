/*
 * Wraps another HTTP client and writes each request and its outcome to the log around the call.
 * Headers go through FormatHeaders before sending, and the reply's body through Masked afterwards,
 * which picks member names by path and leaves the replacing to MaskMembers. That one scans the
 * text from quotation mark to quotation mark instead of parsing it, so a body that is cut off or
 * isn't JSON still gets through. The response itself is passed on unchanged, and so are
 * exceptions.
 */
#include "Api/Client/AsyncHttpClientLogger.h"
#include <algorithm>

namespace Quarnel::Api {
// Gives one line for each value, so a header with two values takes two lines. The name is compared
// letter by letter, capitals included.
std::string FormatHeaders(const TextMultimap& headerParameters) {
  std::string lines;
  for (const auto& [name, values] : headerParameters)
    for (const std::string& value : values)
      lines += name + ": " + (name == "Authorization" ? "Bearer ***" : value) + "\n";
  return lines;
}

namespace {
// Each finds the end of the part of a JSON text that begins at `at`. A part that is cut off ends with the text.
std::size_t EndOfBlanks(std::string_view json, std::size_t at) {
  // With only blanks left the search yields npos, which min turns into the end of the text.
  return std::min(json.find_first_not_of(" \t\r\n", at), json.size());
}
// Yields the place after the closing quotation mark. A backslash skips the character behind it, so
// \" doesn't end the text. The loop can step past the end, hence the min. It may also be called
// with `at` at the very end, and then stays there.
std::size_t EndOfText(std::string_view json, std::size_t at) {  // from its first quotation mark
  for (++at; at < json.size() && json[at] != '"'; ++at)
    if (json[at] == '\\')
      ++at;
  return std::min(at + 1, json.size());
}
// Stops at the comma or bracket that follows the value and belongs to the object or list around
// it. In [1,2],"b":3} the comma at 2 is passed over because depth is 1, the bracket at 4 brings
// depth back to 0, and the comma at 5 ends the value. Blanks before that comma count as part of
// the value.
std::size_t EndOfValue(std::string_view json, std::size_t at) {
  for (int depth = 0; at < json.size(); ++at) {
    const char c = json[at];
    // Texts are skipped whole, since commas and brackets inside them mean nothing. The -1 makes up
    // for the loop's own ++at.
    if (c == '"')
      at = EndOfText(json, at) - 1;
    else if (c == '{' || c == '[')
      ++depth;
    else if ((c == '}' || c == ']') && depth-- == 0)
      return at;
    else if (c == ',' && depth == 0)
      return at;
  }
  return at;
}
// `quoted` still has its quotation marks. The caller has already found a colon behind it, so it is
// a complete text and never empty.
bool IsAmong(const std::vector<std::string_view>& names, std::string_view quoted) {
  if (quoted.find('\\') == quoted.npos)
    return std::ranges::count(names, quoted.substr(1, std::max<std::size_t>(quoted.size(), 2) - 2));
  try {  // its letters may be written as \u0061
    return std::ranges::count(names, *eng::JsonValue::parse(quoted).getIf<std::string>());
  } catch (const eng::JsonError&) {
    // A name that can't be parsed counts as no match.
    return false;
  }
}
}  // namespace

// Each round copies everything up to the end of the next quoted text, then asks whether that text
// was a member's name. In {"code":"x","n":1} the first round copies {"code", finds the colon at 7,
// writes :"***" and goes on from the comma at 11. After any other name the scan simply continues
// into its value, which is how nested members are reached.
std::string MaskMembers(std::string_view json, const std::vector<std::string_view>& names) {
  std::string masked;
  for (std::size_t at = 0; at < json.size();) {
    // Without a further quotation mark both are the end of the text, so the rest is copied and the
    // loop ends.
    const std::size_t name = std::min(json.find('"', at), json.size()), end = EndOfText(json, name);
    masked += json.substr(at, end - at);
    at = end;
    const std::size_t colon = EndOfBlanks(json, end);
    if (colon >= json.size() || json[colon] != ':' || !IsAmong(names, json.substr(name, end - name)))
      continue;
    // The colon and the blanks behind it are kept as they were. A number, list or object becomes a
    // bare ***, so the result need not be valid JSON.
    const std::size_t value = EndOfBlanks(json, colon + 1);
    masked += json.substr(end, value - end);
    masked += value < json.size() && json[value] == '"' ? "\"***\"" : "***";
    at = EndOfValue(json, value);
  }
  return masked;
}
// The two tokens are masked in every reply, the other names only under their own path, because
// elsewhere a member such as "code" may be harmless and useful in the log. The method isn't
// considered: GET, POST and DELETE of /game/matchmaking are treated alike.
static std::string Masked(const std::string& path, const std::string& body) {
  std::vector<std::string_view> secrets{"access_token", "refresh_token"};
  if (path == "/game/auth/generate_code")
    secrets.push_back("code");
  else if (path == "/qrcode/recognize")
    secrets.push_back("content");        // a code to sign in with
  else if (path == "/game/matchmaking")  // whoever knows these can take the player's place in the match
    secrets.insert(secrets.end(), {"player_id", "connections"});
  return MaskMembers(body, secrets);
}

eng::Task<IApiResponse> AsyncHttpClientLogger::ExecAsync(std::string httpMethod, std::string path,
                                                         RequestOptions options,
                                                         std::shared_ptr<IReadableConfiguration> configuration,
                                                         ReadContent read) {
  // This has to come before the call, which moves `options` away. Of the options only the headers
  // are written.
  eng::logInfo("<color=yellow>{} {}</color>\n{}", httpMethod, path, FormatHeaders(options.HeaderParameters));
  // The clock is fetched once, before waiting, so that both readings come from the same one.
  // 10'000 ticks are a millisecond: 2'500'000 ticks are logged as 250ms.
  const eng::Clock& clock = eng::Context::current().clock;
  const auto elapsed = [&clock, start = clock.ticks()] { return (clock.ticks() - start) / 10'000; };
  try {
    // The method and the path are passed as copies, as the lines after the reply still need them.
    // StatusCode isn't looked at: whatever is returned rather than thrown is logged as a success.
    const IApiResponse response =
        co_await _next->ExecAsync(httpMethod, path, std::move(options), std::move(configuration), std::move(read));
    eng::logInfo("<color=green>{} {} {}ms</color>\n{}", httpMethod, path, elapsed(), Masked(path, response.RawContent));
    co_return response;
  } catch (const std::exception& e) {  // being cancelled is none
    eng::logError("{} {} {}ms\n{}", httpMethod, path, elapsed(), e.what());
    // Throws the same exception on, so that a caller can still catch an ApiException by its type.
    throw;
  }
}
}  // namespace Quarnel::Api
