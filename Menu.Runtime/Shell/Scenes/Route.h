// A way to a screen and to something in it, as it stands in a link: "quarnel://app/hangar/stars?sound.volume=0".
#pragma once
#include <string>
#include <vector>

namespace Quarnel::Menu {
class Route {
 public:
  static Route Parse(std::string_view url);  // scheme, host and query are left out

  std::vector<std::string> Path;             // never empty after Parse: an empty way is one empty name
  std::string Rest(std::size_t from) const;  // the names from there on, with slashes between them
};
}  // namespace Quarnel::Menu
