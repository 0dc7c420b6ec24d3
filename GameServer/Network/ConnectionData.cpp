#include "GameServer/Network/ConnectionData.h"
#include <algorithm>
#include "Engine/Base/Text.h"

namespace Quarnel::GameServer {
static bool isWord(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

std::optional<ConnectionData> ConnectionData::TryParse(const std::string& connectionString) {
  const std::string_view all = connectionString;
  // The first "://" with a scheme before it and an address behind it.
  for (std::size_t at = all.find("://"); at != all.npos; at = all.find("://", at + 1)) {
    std::size_t begin = at, end = at + 3;
    while (begin > 0 && isWord(all[begin - 1]))
      --begin;
    while (end < all.size() && (isWord(all[end]) || all[end] == '.'))
      ++end;
    if (begin == at || end == at + 3)
      continue;

    ConnectionData data;
    data.RawString = connectionString;
    data.Schema = all.substr(begin, at - begin);
    data.Address = all.substr(at + 3, end - at - 3);
    std::string_view rest = all.substr(end, all.substr(end).find('\n'));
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
