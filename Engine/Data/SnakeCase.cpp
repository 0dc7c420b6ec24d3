#include "Engine/Data/SnakeCase.h"

namespace eng {
std::string snakeCase(std::string_view name) {
  const auto isUpper = [](char c) { return c >= 'A' && c <= 'Z'; };
  while (name.starts_with('_'))
    name.remove_prefix(1);
  while (name.ends_with('_'))
    name.remove_suffix(1);
  std::string snake;
  for (std::size_t i = 0; i < name.size(); ++i) {
    if (i > 0 && isUpper(name[i]) && !isUpper(name[i - 1]))
      snake += '_';
    snake += static_cast<char>(isUpper(name[i]) ? name[i] | 32 : name[i]);
  }
  return snake;
}
}  // namespace eng
