// The base of lists with one child for each keyed value. The owner of the values feeds its `Transformer`.
#pragma once
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shared/CollectionTransformer.h"

namespace Quarnel::Menu {
template <class Key, class Value, class ViewClass>
class AbstractItemFillerView : public eng::Component {
 public:
  using View = eng::Ref<ViewClass>;
  using Binder = CollectionTransformer<Key, Value, View>;
  Binder& Transformer() { return _transformer; }

  void NeedResort() {  // asks for one `ReSort` at the end of this frame, however often it is called
    if (!_resort.running())
      _resort = untilDestroyed(SortLater());
  }

 protected:
  virtual void SetupView(const View& view, const Value& value) = 0;
  virtual View CreateView(const Key& key, const Value& value) = 0;
  virtual void DeleteView(const Key& key, const View& view) = 0;
  virtual void ReSort() {}

 private:
  eng::Task<> SortLater() {
    co_await eng::endOfFrame();
    ReSort();
  }
  Binder _transformer{[this](const View& view, const Value& value) { SetupView(view, value); },
                      [this](const Key& key, const Value& value) { return CreateView(key, value); },
                      [this](const Key& key, const View& view) { DeleteView(key, view); }};
  eng::Latest _resort;
};
}  // namespace Quarnel::Menu
