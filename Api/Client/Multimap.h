/*
 * Keeps the entries in one vector of pairs and finds a key by walking through it. Adding goes
 * through `ValuesOf`, which makes the entry of a missing key, or through `TryAdd`, which leaves a
 * present key as it is. That way a key has one entry at most, and `Remove` and the lookups rely on
 * it.
 */
#pragma once
#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>
#include "Api/Records/Record.h"

namespace Quarnel::Api {
// Keys with one or more values each. Both keep the order in which they came.
template <class Key, class Value>
class Multimap {
 public:
  using Values = std::vector<Value>;

  void Add(const Key& key, Optional<Value> value) {  // an absent one is skipped
    if (value)
      ValuesOf(key).push_back(std::move(*value));
  }
  void Add(const Key& key, const Values& values) {
    // The first `ValuesOf` makes the entry if need be and the second finds it, so both name the
    // same vector. `values` must not be that vector itself.
    if (!values.empty())
      ValuesOf(key).insert(ValuesOf(key).end(), values.begin(), values.end());
  }
  void Add(const Multimap& other) {  // only keys that aren't here yet
    // A repeated key throws, and the keys added before it stay.
    for (const auto& [key, values] : other)
      if (!TryAdd(key, values))
        throw std::logic_error("Could not add values to Multimap.");
  }
  bool TryAdd(const Key& key, Values values) {
    if (ContainsKey(key))
      return false;
    _entries.emplace_back(key, std::move(values));
    return true;
  }
  bool Remove(const Key& key) {
    return std::erase_if(_entries, [&](const auto& entry) { return entry.first == key; }) > 0;
  }

  const Values* TryGetValue(const Key& key) const {
    // The pointer holds until entries are added or removed.
    const auto found = std::ranges::find(_entries, key, &Entry::first);
    return found == _entries.end() ? nullptr : &found->second;
  }
  bool ContainsKey(const Key& key) const { return TryGetValue(key); }
  std::size_t Count() const { return _entries.size(); }  // of keys
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }
  // Order counts: the same keys added in another order compare unequal.
  bool operator==(const Multimap&) const = default;

 private:
  using Entry = std::pair<Key, Values>;
  Values& ValuesOf(const Key& key) {
    const auto found = std::ranges::find(_entries, key, &Entry::first);
    return found == _entries.end() ? _entries.emplace_back(key, Values()).second : found->second;
  }
  std::vector<Entry> _entries;
};
using TextMultimap = Multimap<std::string, std::string>;
}  // namespace Quarnel::Api
