// Dictionaries that follow other dictionaries. What a screen only shows needs none of these: its `display` reads the
// dictionary itself. They are for code that must hear of each change.
//
//   eng::Dictionary<int, Friend> online;                                           // outlives `subscriptions`
//   WithFilter(subscriptions, friends, [](const Friend& f) { return f.online; }, online);
//
// Each starts with what the source holds and follows it until its owner ends; then `view` keeps what it has.
#pragma once
#include <memory>
#include <vector>
#include "Engine/Reactive/Reactive.h"

namespace Quarnel::Common {
// Calls `handler` with an Add for every entry that is there, then with every change. What changes before its entry's
// turn has come is told as it then is.
template <class K, class V, class F>
void FollowWithPresent(eng::Subscriptions& owner, const eng::DictionaryView<K, V>& source, F handler) {
  using Change = eng::ChangeOf<K, V>;
  struct Following {
    F handler;
    std::vector<std::pair<K, V>> waiting;
    bool Take(const K& key) {
      return std::erase_if(waiting, [&](const auto& entry) { return entry.first == key; });
    }
  };
  const eng::Unwatched unwatched;
  auto following = std::make_shared<Following>(std::move(handler), std::vector(source.begin(), source.end()));
  const std::weak_ptr<Following> whileFollowed = following;
  owner.on(source, [following = std::move(following)](const Change& change) {
    if (change.did == eng::Did::Reset)
      following->waiting.clear();
    else if (following->Take(change.key)) {
      if (change.did == eng::Did::Replace)
        following->handler(Change{.did = eng::Did::Add, .key = change.key, .value = change.value});
      return;
    }
    following->handler(change);
  });
  while (const auto followed = whileFollowed.lock()) {
    if (followed->waiting.empty())
      return;
    const auto [key, value] = followed->waiting.front();
    followed->Take(key);
    followed->handler(Change{.did = eng::Did::Add, .key = key, .value = value});
  }
}

// A replacement is a removal and an addition.
template <class K, class V, class Add, class Remove, class Clear>
void Subscribe(eng::Subscriptions& owner, const eng::DictionaryView<K, V>& source, Add add, Remove remove,
               Clear clear) {
  FollowWithPresent(owner, source,
                    [add = std::move(add), remove = std::move(remove), clear = std::move(clear)](const auto& change) {
                      if (change.did == eng::Did::Reset)
                        return clear();
                      if (change.did != eng::Did::Add)
                        remove(change.key, change.before);
                      if (change.did != eng::Did::Remove)
                        add(change.key, change.value);
                    });
}

// Calls `handler` with the value under a key, now and at every write, also of an equal value. The value is an empty one
// while there is none, and each time the whole dictionary is cleared.
template <class K, class V, class F>
void ObserveKey(eng::Subscriptions& owner, const eng::DictionaryView<K, V>& source, std::type_identity_t<K> key,
                F handler) {
  const eng::Unwatched unwatched;
  const V now = source[key];
  owner.on(source, [key = std::move(key), handler](const eng::ChangeOf<K, V>& change) {
    if (change.did == eng::Did::Reset || change.key == key)
      handler(change.value);
  });
  handler(now);
}

// The values that pass.
template <class K, class V, class F>
void WithFilter(eng::Subscriptions& owner, const eng::DictionaryView<K, V>& source, F passes,
                eng::Dictionary<K, V>& view) {
  FollowWithPresent(owner, source, [passes = std::move(passes), &view](const eng::ChangeOf<K, V>& change) {
    if (change.did == eng::Did::Reset)
      view.clear();
    else if (change.did != eng::Did::Remove && passes(change.value))
      view.put(change.key, change.value);
    else
      view.remove(change.key);
  });
}

// The values whose flag is on: `isOn(value)` reads reactive values, and is asked again when they change.
template <class K, class V, class F>
void WithReactiveFilter(eng::Subscriptions& owner, const eng::DictionaryView<K, V>& source, F isOn,
                        eng::Dictionary<K, V>& view) {
  using Flags = std::vector<std::pair<K, std::unique_ptr<eng::Subscriptions>>>;
  const auto flags = std::make_shared<Flags>();
  owner.atEnd([flags] { std::exchange(*flags, {}).clear(); });
  Subscribe(
      owner, source,
      [flags, isOn = std::move(isOn), &view](const K& key, const V& value) {
        auto& flag = *flags->emplace_back(key, std::make_unique<eng::Subscriptions>()).second;
        flag.on([isOn, value]() -> bool { return isOn(value); },
                [key, value, &view](bool on) { on ? view.put(key, value) : view.remove(key); });
      },
      [flags, &view](const K& key, const V&) {
        view.remove(key);
        const auto it = std::ranges::find(*flags, key, &Flags::value_type::first);
        if (it != flags->end()) {
          const auto ended = std::move(it->second);
          flags->erase(it);
        }
      },
      [flags, &view] {
        view.clear();
        std::exchange(*flags, {}).clear();
      });
}

// The same values under the keys that `keyOf(value)` gives. Of two values with one key the later counts.
template <class K, class V, class NewK, class F>
void MapKeys(eng::Subscriptions& owner, const eng::DictionaryView<K, V>& source, F keyOf,
             eng::Dictionary<NewK, V>& view) {
  Subscribe(
      owner, source, [keyOf, &view](const K&, const V& value) { view.put(keyOf(value), value); },
      [keyOf, &view](const K&, const V& value) { view.remove(keyOf(value)); }, [&view] { view.clear(); });
}

// `valueOf(value)` in place of each value, under the same keys.
template <class K, class V, class NewV, class F>
void MapValues(eng::Subscriptions& owner, const eng::DictionaryView<K, V>& source, F valueOf,
               eng::Dictionary<K, NewV>& view) {
  FollowWithPresent(owner, source, [valueOf = std::move(valueOf), &view](const eng::ChangeOf<K, V>& change) {
    if (change.did == eng::Did::Reset)
      view.clear();
    else if (change.did == eng::Did::Remove)
      view.remove(change.key);
    else
      view.put(change.key, valueOf(change.value));
  });
}
}  // namespace Quarnel::Common
