// Replicated lists, sets and dictionaries. The whole content travels first, then what was done to them.
#pragma once
#include <algorithm>
#include <vector>
#include "Engine/Net/Sync.h"

namespace eng {
class SyncCollection : public NetMember {
 public:
  virtual void writeState(Writer& w) const = 0;
  virtual void readState(Reader& r) = 0;
  virtual void writeChanges(Writer& w) const = 0;
  virtual void readChanges(Reader& r) = 0;
  virtual void forgetChanges() = 0;
  virtual void reset() = 0;  // when its object leaves the network: empty, and nothing left to send

 protected:
  ~SyncCollection() = default;
  // A look-up goes through all elements, so there can't be too many. The largest map has some 4,000 cells.
  static constexpr std::size_t kMostItems = 16'384;
  static std::uint32_t readCount(Reader& r);  // of elements that take at least a byte each, or of changes
};

enum class SyncDid : std::uint8_t { Add, Clear, Remove, Set };

template <class T>
struct SyncChange {
  SyncDid did;
  T item{};
  std::uint32_t index = 0;  // in lists
  bool operator==(const SyncChange&) const = default;
};

// The base of all collections. They keep the order of insertion.
template <class T>
class SyncItems : public SyncCollection {
 public:
  Event<SyncChange<T>> changes;  // on the server too, but not while a first state is read
  std::size_t size() const { return items_.size(); }
  bool empty() const { return items_.empty(); }
  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }
  void clear() { change({SyncDid::Clear}); }

  void writeState(Writer& w) const final {
    w.put(static_cast<std::uint32_t>(items_.size()));
    for (auto& item : items_)
      Wire<T>::write(w, item);
  }
  void readState(Reader& r) final {
    items_.clear();
    for (auto n = readCount(r); n; --n)
      Wire<T>::read(r, items_.emplace_back());
  }
  void writeChanges(Writer& w) const final {
    w.put(static_cast<std::uint32_t>(unsent_.size()));
    for (auto& c : unsent_) {
      w.put(c.did);
      if (c.did != SyncDid::Clear)
        write(w, c);
    }
  }
  void readChanges(Reader& r) final {
    for (auto n = readCount(r); n; --n) {
      SyncChange<T> c{r.get<SyncDid>()};
      if (c.did > SyncDid::Set)
        throw BadData("a collection knows no such change");
      if (c.did == SyncDid::Clear || read(r, c))
        apply(std::move(c));
      if (items_.size() > kMostItems)
        throw BadData("a collection grows too large");
    }
  }
  void forgetChanges() final { unsent_.clear(); }
  void reset() override {
    items_.clear();
    unsent_.clear();
  }

 protected:
  ~SyncItems() = default;
  void change(SyncChange<T> c) {  // here, so that it has to be sent
    checkForWire(c.item);
    unsent_.push_back(c);
    collectionChanged();
    apply(std::move(c));
  }
  std::vector<T> items_;

 private:
  virtual void write(Writer& w, const SyncChange<T>& c) const = 0;
  virtual bool read(Reader& r, SyncChange<T>& c) = 0;  // false: it changes nothing here
  virtual void put(const SyncChange<T>& c) = 0;        // into the items
  void apply(SyncChange<T> c) {
    if (c.did == SyncDid::Clear)
      items_.clear();
    else
      put(c);
    try {
      changes(std::move(c));
    } catch (...) {
      this->followerFailed();
    }
  }
  std::vector<SyncChange<T>> unsent_;
};

template <class T>
class SyncList final : public SyncItems<T> {
  using SyncItems<T>::items_;

 public:
  const T& operator[](std::size_t i) const { return items_.at(i); }
  void add(T item) { this->change({SyncDid::Add, std::move(item), static_cast<std::uint32_t>(items_.size())}); }
  void set(std::size_t i, T item) { this->change({SyncDid::Set, std::move(item), static_cast<std::uint32_t>(i)}); }
  void removeAt(std::size_t i) { this->change({SyncDid::Remove, items_.at(i), static_cast<std::uint32_t>(i)}); }

 private:
  void write(Writer& w, const SyncChange<T>& c) const override {
    w.put(c.index);
    if (c.did != SyncDid::Remove)
      Wire<T>::write(w, c.item);
  }
  bool read(Reader& r, SyncChange<T>& c) override {
    c.index = r.get<std::uint32_t>();
    if (c.did != SyncDid::Remove)
      Wire<T>::read(r, c.item);
    if (c.index >= items_.size() + (c.did == SyncDid::Add))
      throw BadData("a list has no such place");
    if (c.did == SyncDid::Remove)
      c.item = items_[c.index];
    return true;
  }
  void put(const SyncChange<T>& c) override {
    const auto at = items_.begin() + static_cast<std::ptrdiff_t>(c.index);
    if (c.did == SyncDid::Add)
      items_.insert(at, c.item);
    else if (c.did == SyncDid::Set)
      items_.at(c.index) = c.item;
    else
      items_.erase(at);
  }
};

template <class T>
class SyncSet final : public SyncItems<T> {
  using SyncItems<T>::items_;

 public:
  bool contains(const T& item) const { return std::ranges::find(items_, item) != items_.end(); }
  bool add(const T& item) { return !contains(item) && (this->change({SyncDid::Add, item}), true); }
  bool remove(const T& item) { return contains(item) && (this->change({SyncDid::Remove, item}), true); }

 private:
  void write(Writer& w, const SyncChange<T>& c) const override { Wire<T>::write(w, c.item); }
  bool read(Reader& r, SyncChange<T>& c) override {
    Wire<T>::read(r, c.item);
    return (c.did == SyncDid::Remove) == contains(c.item);
  }
  void put(const SyncChange<T>& c) override {
    if (c.did == SyncDid::Remove)
      std::erase(items_, c.item);
    else
      items_.push_back(c.item);
  }
};

template <class K, class V>
struct Wire<std::pair<K, V>> {  // an entry of a dictionary
  static void write(Writer& w, const std::pair<K, V>& entry) {
    Wire<K>::write(w, entry.first);
    Wire<V>::write(w, entry.second);
  }
  static void read(Reader& r, std::pair<K, V>& entry) {
    Wire<K>::read(r, entry.first);
    Wire<V>::read(r, entry.second);
  }
  static void check(const std::pair<K, V>& entry) {
    checkForWire(entry.first);
    checkForWire(entry.second);
  }
};

template <class K, class V>
class SyncDictionary : public SyncItems<std::pair<K, V>> {  // a Remove tells the value that was there
  using SyncItems<std::pair<K, V>>::items_;

 public:
  using Entry = std::pair<K, V>;
  const V* find(const K& key) const {
    auto it = std::ranges::find(items_, key, &Entry::first);
    return it == items_.end() ? nullptr : &it->second;
  }
  void set(const K& key, const V& value) { this->change({find(key) ? SyncDid::Set : SyncDid::Add, {key, value}}); }
  bool remove(const K& key) {  // whether it was there
    const V* value = find(key);
    return value && (this->change({SyncDid::Remove, {key, *value}}), true);
  }

 private:
  void write(Writer& w, const SyncChange<Entry>& c) const override {
    Wire<K>::write(w, c.item.first);
    if (c.did != SyncDid::Remove)
      Wire<V>::write(w, c.item.second);
  }
  bool read(Reader& r, SyncChange<Entry>& c) override {
    Wire<K>::read(r, c.item.first);
    const V* before = find(c.item.first);
    if (c.did == SyncDid::Remove) {
      if (before)
        c.item.second = *before;
      return before;
    }
    Wire<V>::read(r, c.item.second);
    c.did = before ? SyncDid::Set : SyncDid::Add;
    return true;
  }
  void put(const SyncChange<Entry>& c) override {
    const auto it = std::ranges::find(items_, c.item.first, &Entry::first);
    if (c.did == SyncDid::Add)
      items_.push_back(c.item);
    else if (c.did == SyncDid::Set)
      it->second = c.item.second;
    else
      items_.erase(it);
  }
};
}  // namespace eng
