// Texts by their terms, in the language of the player. The game fills this; labels ask it.
#pragma once
#include <functional>
#include <string>
#include "Engine/Reactive/Reactive.h"

namespace eng {
class Terms {
 public:
  std::function<std::string(const std::string& term)> find;  // empty when there is no translation
  Stream<> changed;                                          // another language

  std::string text(const std::string& term) const {  // or the term itself
    std::string found = find ? find(term) : std::string();
    return found.empty() ? term : found;
  }
};
}  // namespace eng
