// Small questions to lists, sets and maps of the standard library.
#pragma once
#include <algorithm>
#include <iterator>
#include <type_traits>
#include "Engine/Base/Context.h"

namespace Quarnel::Common {
template <class Items>
auto GetOrDefault(const Items& items, int index, std::decay_t<decltype(items[0])> def = {}) {
  return index >= 0 && index < static_cast<int>(std::size(items)) ? items[static_cast<std::size_t>(index)] : def;
}
template <class Map, class Key>
auto GetValueOrDefault(const Map& map, const Key& key) -> typename Map::mapped_type {
  const auto it = map.find(key);
  return it == map.end() ? typename Map::mapped_type{} : it->second;
}
template <class Items>
auto GetRandomElement(const Items& items) -> std::decay_t<decltype(items[0])> {  // an empty value when there is none
  if (std::empty(items))
    return {};
  return eng::Context::current().random.oneOf(items);
}
template <class Map, class Items, class F>
void AddRange(Map& map, const Items& values, F getKey) {  // keeps what a key has already
  for (const auto& value : values)
    map.emplace(getKey(value), value);
}

// The neighbours of an element, around the ends; the element itself when the list doesn't hold it.
template <class Items, class T>
T GetNextElement(const Items& items, const T& current) {
  const auto it = std::ranges::find(items, current);
  return it == std::end(items) ? current : std::next(it) == std::end(items) ? *std::begin(items) : *std::next(it);
}
template <class Items, class T>
T GetPreviousElement(const Items& items, const T& current) {
  const auto it = std::ranges::find(items, current);
  return it == std::end(items) ? current : *std::prev(it == std::begin(items) ? std::end(items) : it);
}
}  // namespace Quarnel::Common
