#include "GameServer/Network/ConnectionData.h"
#include <algorithm>
#include "Engine/Base/Text.h"

namespace Quarnel::GameServer {
static bool isWord(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

static std::size_t lengthOfWords(std::string_view text, std::string_view signsBetween) {
  std::size_t length = 0;
  while (length < text.size() && (isWord(text[length]) || signsBetween.find(text[length]) != signsBetween.npos))
    ++length;
  return length;
}

std::optional<ConnectionData> ConnectionData::TryParse(const std::string& connectionString) {
  const std::string_view all = connectionString;
  // The first "://" with a scheme before it and an address behind it.
  for (std::size_t at = all.find("://"); at != all.npos; at = all.find("://", at + 1)) {
    std::size_t begin = at;
    while (begin > 0 && isWord(all[begin - 1]))
      --begin;
    const std::string_view behind = all.substr(at + 3);
    const bool isIpv6 = behind.starts_with('[');
    const std::size_t host = isIpv6 ? lengthOfWords(behind.substr(1), ":.%") : lengthOfWords(behind, ".-");
    if (begin == at || host == 0 || (isIpv6 && !behind.substr(1 + host).starts_with(']')))
      continue;

    ConnectionData data;
    data.RawString = connectionString;
    data.Schema = all.substr(begin, at - begin);
    data.Address = behind.substr(isIpv6, host);
    std::string_view rest = behind.substr(host + (isIpv6 ? 2 : 0));
    rest = rest.substr(0, rest.find('\n'));
    const auto cut = [&rest](std::size_t length) {
      const std::string_view taken = rest.substr(0, length);
      rest.remove_prefix(taken.size());
      return taken;
    };
    if (rest.size() > 1 && rest[0] == ':' && rest[1] >= '0' && rest[1] <= '9') {
      rest.remove_prefix(1);
      data.Port = eng::numberIn<std::uint16_t>(cut(rest.find_first_not_of("0123456789")));
      if (!data.Port)
        return {};
    }
    if (const auto path = cut(rest.find('?')); !path.empty())
      data.Path = path;
    if (rest.size() > 1) {
      rest.remove_prefix(1);
      data.QueryParams.emplace();
      while (!rest.empty()) {
        const std::string_view piece = cut(rest.find('&'));
        if (const std::size_t equals = piece.find('='); equals != piece.npos)
          (*data.QueryParams)[std::string(piece.substr(0, equals))] = piece.substr(equals + 1);
        cut(1);
      }
    }
    return data;
  }
  return {};
}
}  // namespace Quarnel::GameServer
