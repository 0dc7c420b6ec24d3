// Keeps one view for each value of a keyed collection. Its owner says how views are made, filled and removed; a value
// that has not changed costs nothing. The callbacks must not change this same binder.
//
//   CollectionTransformer<std::string, Tank, eng::Ref<Row>> rows{setup, create, remove};
//   rows.ConnectDictionary(subscriptions, model.Players);    // or rows.MergeItems(values) whenever there are new ones
#pragma once
#include <algorithm>
#include <functional>
#include <stdexcept>
#include "Common/DictionaryViews.h"

namespace Quarnel::Menu {
// For values that are told apart only by their place: rows.MergeItems(stakes, &IndexValue<int>::Index)
template <class T>
struct IndexValue {
  int Index;
  T Value;
  bool operator==(const IndexValue&) const = default;
};

template <class Key, class Value, class View>
class CollectionTransformer {
 public:
  struct Shown {
    Key key;
    Value value;
    View view;
  };
  struct Gone {
    Key key;
    View view;
  };
  using Values = std::vector<std::pair<Key, Value>>;
  using SetupViewDelegate = std::function<void(const View&, const Value&)>;
  using CreateViewDelegate = std::function<View(const Key&, const Value&)>;  // an empty view: the value is not shown
  using DeleteViewDelegate = std::function<void(const Key&, const View&)>;

  CollectionTransformer(SetupViewDelegate setupView, CreateViewDelegate createView, DeleteViewDelegate deleteView)
      : _setupView(std::move(setupView)), _createView(std::move(createView)), _deleteView(std::move(deleteView)) {}

  const eng::PropertyView<int>& ItemsCount() const { return _itemsCount; }  // with those that have an empty view
  std::vector<Shown> Items() const {                                        // in the order in which they came
    std::vector<Shown> items;
    for (const Entry& entry : _entries)
      if (entry.value)
        items.push_back({entry.key, *entry.value, entry.view});
    return items;
  }

  // After a view was made; after it was filled, which happens again with each new value; after it was removed.
  const eng::StreamView<Shown>& ObserveCreate() const { return _onCreateView; }
  const eng::StreamView<Shown>& ObserveSetup() const { return _onSetupView; }
  const eng::StreamView<Gone>& ObserveDelete() const { return _onDeleteView; }

  // Shows the values that pass, now and later. When the owner ends, the views stay as they are.
  template <class F>
  void ConnectDictionary(eng::Subscriptions& owner, const eng::DictionaryView<Key, Value>& dictionary, F passes) {
    Values present;
    {
      const eng::Unwatched unwatched;
      std::ranges::copy_if(dictionary, std::back_inserter(present),
                           [&](const auto& entry) { return passes(entry.second); });
    }
    MergeItems(present);
    owner.on(dictionary, [this, passes = std::move(passes)](const eng::ChangeOf<Key, Value>& change) {
      if (change.did == eng::Did::Reset)
        Clear();
      else if (change.did != eng::Did::Remove && passes(change.value))
        Apply(change.key, change.value);
      else if (change.did != eng::Did::Add)
        Delete(change.key);
    });
  }
  void ConnectDictionary(eng::Subscriptions& owner, const eng::DictionaryView<Key, Value>& dictionary) {
    ConnectDictionary(owner, dictionary, [](const Value&) { return true; });
  }

  // Shows exactly these values. True when anything has changed.
  bool MergeItems(const Values& values) {
    std::vector<Key> gone;
    for (const Entry& entry : _entries)
      if (std::ranges::find(values, entry.key, &Values::value_type::first) == values.end())
        gone.push_back(entry.key);
    bool changed = false;
    for (const auto& [key, value] : values)
      changed |= Apply(key, value);
    for (const Key& key : gone)
      changed |= Delete(key);
    return changed;
  }
  template <class Items, class F>
  bool MergeItems(const Items& items, F getKey) {
    Values values;
    for (const auto& item : items) {
      Key key = std::invoke(getKey, item);
      if (std::ranges::find(values, key, &Values::value_type::first) != values.end())
        throw std::invalid_argument("two items have the same key");
      values.emplace_back(std::move(key), item);
    }
    return MergeItems(values);
  }
  void Clear() {
    for (const Entry& entry : _entries)
      Remove(entry);
    _entries.clear();
    UpdateItemsCount();
  }

 private:
  struct Entry {
    Key key;
    View view;
    std::optional<Value> value{};  // the one that was applied last
  };
  bool Apply(const Key& key, const Value& value) {
    static_assert(eng::hasEquality<Value>(), "give it: bool operator==(const T&) const = default;");
    auto found = std::ranges::find(_entries, key, &Entry::key);
    if (found == _entries.end()) {
      View view = _createView(key, value);
      found = _entries.insert(_entries.end(), {key, view});
      _onCreateView({key, value, view});
      UpdateItemsCount();
    }
    if (found->value == value)
      return false;
    found->value = value;
    const View view = found->view;
    if (!view)
      return false;
    _setupView(view, value);
    _onSetupView({key, value, view});
    return true;
  }
  bool Delete(const Key& key) {
    const auto found = std::ranges::find(_entries, key, &Entry::key);
    if (found == _entries.end())
      return false;
    const Entry gone = std::move(*found);
    _entries.erase(found);
    Remove(gone);
    UpdateItemsCount();
    return true;
  }
  void Remove(const Entry& entry) {
    if (!entry.view)
      return;
    _deleteView(entry.key, entry.view);
    _onDeleteView({entry.key, entry.view});
  }
  void UpdateItemsCount() { _itemsCount = static_cast<int>(_entries.size()); }

  SetupViewDelegate _setupView;
  CreateViewDelegate _createView;
  DeleteViewDelegate _deleteView;
  std::vector<Entry> _entries;
  eng::Stream<Shown> _onCreateView, _onSetupView;
  eng::Stream<Gone> _onDeleteView;
  eng::Property<int> _itemsCount;
};
}  // namespace Quarnel::Menu
