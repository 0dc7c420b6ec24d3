// Small questions to lists, sets and maps of the standard library.
#pragma once
#include <algorithm>
#include <iterator>
#include <set>
#include <type_traits>
#include "Engine/Base/Context.h"

namespace Quarnel::Common {
// A list may be absent: an optional one, or a pointer.
template <class Items>
bool Empty(const Items& items) {
  return !items || std::empty(*items);
}
template <class Items, class F>
void Foreach(const Items& items, F action) {
  if (items)
    std::ranges::for_each(*items, action);
}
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

template <class Map>
void DebugLogPrintValues(const Map& map) {
  std::string lines;
  for (const auto& [key, value] : map)
    lines += fmt::format("Key:\"{}\" Value: \"{}\"\n", key, value);
  eng::logInfo("{}", lines);
}
template <class Items, class F>
auto ToHashSet(const Items& items, F keyOf) {
  std::set<std::decay_t<decltype(keyOf(*std::begin(items)))>> keys;
  for (const auto& item : items)
    keys.insert(keyOf(item));
  return keys;
}
template <class Set>
bool IsEqualsOtherHash(const Set* first, const Set* second) {  // an absent one equals none
  return first && second && *first == *second;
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
