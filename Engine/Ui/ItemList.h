// A scroll view with one item for each value. Only those that can be seen exist, and they are used again for others, so
// a list may be as long as it likes. All items have the size of the first.
//
//   void display() override {
//     tanks->show<TankCard>(garage.tanks());                     // TankCard::show(const Tank&) fills a card
//   }
//
// It opens with the selected item in sight.
#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>
#include "Engine/Ui/Edges.h"
#include "Engine/Ui/ScrollView.h"

namespace eng {
class ItemList : public ScrollView {
  DESCRIBED(ItemList)
 public:
  const Template* item = nullptr;
  Sized<int> columns{this, 1};  // 0: as many as fit
  Sized<Vec2> gap{this, {16, 16}};
  bool stretches = false;  // items share the whole width
  float highest = 0;       // asks for room for all items, up to this height; 0: for none

  template <class Card, class Values>
  void show(const Values& values) {
    using Value = std::decay_t<decltype(*std::begin(values))>;
    auto kept = std::make_shared<std::vector<Value>>(std::begin(values), std::end(values));
    const std::size_t count = kept->size();
    fill(count, [kept](SceneObject& object, std::size_t i) { object.get<Card>()->show((*kept)[i]); });
  }
  // The same, and selects the first value for which this is true: `[&](const Tank& tank) { return tank.id == id; }`.
  template <class Card, class Values, class F>
  void show(const Values& values, F isSelected) {
    const auto found = std::find_if(std::begin(values), std::end(values), isSelected);
    show<Card>(values);
    selected = found == std::end(values) ? -1 : static_cast<int>(std::distance(std::begin(values), found));
  }
  void fill(std::size_t count, std::function<void(SceneObject& item, std::size_t index)> show);

  Shown<int> selected{this, -1};
  Event<int> click;  // an item that is a button
  std::size_t count() const { return count_; }
  SceneObject* at(std::size_t index) const;  // none while it can't be seen
  std::vector<SceneObject*> items() const;   // those that exist now, in the order of their indices
  void reveal(std::size_t index, Pace pace = Softly);
  using ScrollView::reveal;

  void refresh(Affects what) override;
  Vec2 measure(float room) override;

 protected:
  void becameActive() override;
  void arrange(Vec2 size) override;
  float contentLength(Vec2 size) override;
  void moved() override;

 private:
  struct Row {
    Ref<SceneObject> object;
    std::size_t index = kNoIndex;  // of what it shows
    bool stale = false;            // there are new values
  };
  static constexpr std::size_t kNoIndex = static_cast<std::size_t>(-1);
  Row& row(std::size_t slot);
  void showIn(Row& row, std::size_t index);
  std::function<void(SceneObject&, std::size_t)> show_;
  std::size_t count_ = 0, across_ = 1;
  bool opens_ = true;  // its first items have not been placed yet
  Vec2 cell_;
  std::vector<Row> rows_;  // an item is shown by the row of its index modulo their number
};
}  // namespace eng
