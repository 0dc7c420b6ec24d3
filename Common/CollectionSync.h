// Plain collections that follow a reactive list, or are made equal to another collection.
//
// For work that lasts while an item is in a reactive list see eng::ListView::whileIn; to make a reactive dictionary
// equal to a fetched list, eng::Dictionary::merge.
#pragma once
#include <algorithm>
#include <functional>
#include <utility>
#include <vector>
#include "Engine/Reactive/Reactive.h"

namespace Quarnel::Common {
// For every item that is added from now on, `dict` holds createValue(item) under getKey(item), until the item goes:
// deleteValue(value) is called first.
template <class Item, class Dict, class GetKey, class CreateValue, class DeleteValue>
void ConnectTo(eng::Subscriptions& owner, const eng::ListView<Item>& source, Dict& dict, GetKey getKey,
               CreateValue createValue, DeleteValue deleteValue) {
  owner.on(source, [=, &dict](const eng::ListChange<Item>& change) {
    const auto remove = [&](const Item& item) {
      if (const auto it = dict.find(getKey(item)); it != dict.end()) {
        const auto value = std::move(it->second);
        dict.erase(it);
        deleteValue(value);
      }
    };
    if (change.did == eng::Did::Remove || change.did == eng::Did::Replace)
      remove(change.before);
    for (const Item& item : change.all)
      remove(item);
    if (change.did == eng::Did::Add || change.did == eng::Did::Replace) {
      remove(change.value);
      dict.emplace(getKey(change.value), createValue(change.value));
    }
  });
}

// The same for a reactive dictionary, of values or of the items themselves. An item that replaces another takes its
// entry over when both have one key, and leaves it there when they have not.
template <class Item, class K, class V, class GetKey, class GetValue>
void ToReactiveDictionary(eng::Subscriptions& owner, const eng::ListView<Item>& source, GetKey getKey,
                          GetValue getValue, eng::Dictionary<K, V>& dict) {
  owner.on(source, [getKey, getValue, &dict](const eng::ListChange<Item>& change) {
    if (change.did == eng::Did::Reset)
      dict.clear();
    if (change.did == eng::Did::Add || change.did == eng::Did::Replace)
      dict.put(getKey(change.value), getValue(change.value));
    if (change.did == eng::Did::Remove)
      dict.remove(getKey(change.before));
  });
}
template <class K, class V, class GetKey>
void ToReactiveDictionary(eng::Subscriptions& owner, const eng::ListView<V>& source, GetKey getKey,
                          eng::Dictionary<K, V>& dict) {
  ToReactiveDictionary(owner, source, std::move(getKey), std::identity(), dict);
}

// Afterwards `target` holds what `other` holds. What stays keeps its order, what is new comes after it.
template <class T, class Items>
void SyncWith(std::vector<T>& target, const Items& other) {
  const auto holds = [](const auto& items, const T& item) {
    return std::ranges::find(items.begin(), items.end(), item) != items.end();
  };
  std::erase_if(target, [&](const T& item) { return !holds(other, item); });
  for (const T& item : other)
    if (!holds(target, item))
      target.push_back(item);
}
template <class K, class V, class Entries>
void SyncWith(eng::Dictionary<K, V>& target, const Entries& other) {  // every entry is written, also an equal one
  const std::vector<std::pair<K, V>> entries(other.begin(), other.end());
  for (const auto& [key, value] : entries)
    target.put(key, value);
  target.removeUnless(
      [&](const K& key) { return std::ranges::find(entries, key, &std::pair<K, V>::first) != entries.end(); });
}
}  // namespace Quarnel::Common
