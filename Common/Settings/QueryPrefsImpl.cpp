/*
 * Splits the query of an address into keys and values.
 */
#include "Common/Settings/QueryPrefsImpl.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Common {
void QueryPrefsImpl::ParseUrl(std::string_view url) {
  const auto query = url.find('?');
  if (query == url.npos)
    return;
  // "?mode=1&fast&to=x=y" sets mode to "1" and to to "x=y", and skips "fast". A repeated key takes
  // the later value.
  for (const std::string_view piece : eng::split(url.substr(query + 1), '&'))
    if (const auto equals = piece.find('='); equals != piece.npos)
      Dict[std::string(piece.substr(0, equals))] = piece.substr(equals + 1);
}
}  // namespace Quarnel::Common
