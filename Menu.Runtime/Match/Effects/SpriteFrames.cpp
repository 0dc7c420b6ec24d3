#include "Menu.Runtime/Match/Effects/SpriteFrames.h"
#include "Engine/Base/Text.h"

bool eng::TextOf<Quarnel::Menu::SpriteFrames>::read(const Reading&, std::string_view text,
                                                    Quarnel::Menu::SpriteFrames& value) {
  const auto add = [&](std::string name) {
    value.sprites.push_back(std::make_shared<const Sprite>(Sprite{.picture = std::move(name)}));
  };
  while (!text.empty()) {
    const std::string_view item = nextItem(text);
    const auto dots = item.find("..");
    if (dots == item.npos) {
      add(std::string(item));
      continue;
    }
    const auto dash = item.rfind('-', dots);
    const auto last = numberIn<int>(item.substr(dots + 2));
    const auto first = dash == item.npos ? std::nullopt : numberIn<int>(item.substr(dash + 1, dots - dash - 1));
    if (!first || !last)
      return false;
    for (int i = *first; i <= *last; ++i)
      add(std::string(item.substr(0, dash + 1)) + std::to_string(i));
  }
  return true;
}
