/*
 * Splits a link into the names of its path. Parse() takes off the scheme and host, then the query,
 * then the outer slashes, and cuts the rest at each slash.
 */
#include "Menu.Runtime/Shell/Scenes/Route.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Menu {
static bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }

Route Route::Parse(std::string_view url) {
  std::size_t at = 0;
  while (at < url.size() && (IsLetter(url[at]) || url[at] == '_'))
    ++at;
  if (at > 0 && url.substr(at, 3) == "://") {
    std::size_t host = at + 3;
    while (host < url.size() && (IsLetter(url[host]) || url[host] == '.'))
      ++host;
    if (host > at + 3)
      url.remove_prefix(host);
  }
  url = url.substr(0, url.find('?'));
  while (url.starts_with('/'))
    url.remove_prefix(1);
  while (url.ends_with('/'))
    url.remove_suffix(1);
  Route route;
  // Runs at least once, so an empty way still gives one name.
  for (std::size_t slash = 0; slash != std::string_view::npos; url.remove_prefix(slash + 1)) {
    slash = url.find('/');
    route.Path.emplace_back(url.substr(0, slash));
    if (slash == std::string_view::npos)
      break;
  }
  return route;
}
std::string Route::Rest(std::size_t from) const {
  std::string rest;
  for (std::size_t i = from; i < Path.size(); ++i)
    rest += (i > from ? "/" : "") + Path[i];
  return rest;
}
}  // namespace Quarnel::Menu
