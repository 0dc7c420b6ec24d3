/*
 * Shows a long list through a few item objects that are used again. fill stores the count and the
 * function that fills an item, and marks the rows stale. contentLength works out cell_ and
 * across_, on which reveal and moved rely. moved gives the indices around the view to rows, and
 * showIn fills those whose index or values have changed. Index i belongs to row i modulo the
 * number of rows, so an item that stays in range keeps its object while the list scrolls.
 */
#include "Engine/Ui/ItemList.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Button.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Interaction.h"
#include "Engine/Ui/Layout.h"

namespace eng {
CLASS(ItemList, ScrollView) {
  c.field("item", &Self::item).field("columns", &Self::columns).field("gap", &Self::gap);
  c.field("stretches", &Self::stretches)
      .field("highest", &Self::highest)
      .field("selected", &Self::selected)
      .field("click", &Self::click);
}

void ItemList::fill(std::size_t count, std::function<void(SceneObject&, std::size_t)> show) {
  if (const auto before = std::exchange(count_, count); before > 0 && before != count)
    the<Interaction>().comes(layout());  // what the player has aimed at may stand elsewhere now
  show_ = std::move(show);
  for (Row& row : rows_)
    row.stale = true;
  ScrollView::refresh(Affects::Size);
}
void ItemList::refresh(Affects what) {
  ScrollView::refresh(what);
  // kNoIndex turned into an int is -1, the same as selected when nothing is, so free rows are
  // ruled out first.
  for (const Row& row : rows_)
    if (Selectable* widget = row.object ? row.object->get<Selectable>() : nullptr)
      widget->selected = row.index != kNoIndex && static_cast<int>(row.index) == selected.value;
}
SceneObject* ItemList::at(std::size_t index) const {
  layout().size();  // settles
  const auto row = std::ranges::find(rows_, index, &Row::index);
  return row == rows_.end() ? nullptr : row->object.get();
}
std::vector<SceneObject*> ItemList::items() const {
  std::vector<const Row*> shown;
  for (const Row& row : rows_)
    if (row.object && row.index != kNoIndex)
      shown.push_back(&row);
  // Rows stand in the order of index modulo their number: six rows with the items 4 to 9 hold 6,
  // 7, 8, 9, 4, 5.
  std::ranges::sort(shown, {}, &Row::index);
  std::vector<SceneObject*> all;
  for (const Row* row : shown)
    all.push_back(row->object.get());
  return all;
}
void ItemList::becameActive() { opens_ = true; }
void ItemList::arrange(Vec2 size) {
  ScrollView::arrange(size);
  // The order counts: an empty list keeps opens_ until it has items, while one without a selection
  // uses it up.
  if (count_ == 0 || !std::exchange(opens_, false) || selected.value < 0)
    return;
  reveal(static_cast<std::size_t>(selected.value), AtOnce);
}
void ItemList::reveal(std::size_t index, Pace pace) {
  const Vec2 view = layout().size();
  const float step = sideways ? cell_.x + gap.value.x : cell_.y + gap.value.y;
  const float low = static_cast<float>(index / across_) * step, high = low + step;
  if (low < offset())
    scrollTo(low, pace);
  else if (high > offset() + (sideways ? view.x : view.y))
    scrollTo(high - (sideways ? view.x : view.y), pace);
}

ItemList::Row& ItemList::row(std::size_t slot) {
  while (rows_.size() <= slot)
    rows_.emplace_back();
  Row& row = rows_[slot];
  if (!row.object) {
    if (!item || !content())
      throw std::logic_error("a list needs an item template, and an object inside that holds the items");
    SceneObject& made = Engine::current().makeInactive(*item, &content()->object());
    row = {&made, kNoIndex};
    // Captures the slot and not the Row, since rows_ may move its elements when it grows. The
    // index is read at the click, as the row may show another item by then.
    if (Button* button = made.get<Button>())
      whileAlive().on(button->click, [this, slot] { click(static_cast<int>(rows_[slot].index)); });
  }
  return row;
}
Vec2 ItemList::measure(float room) {
  return highest > 0 ? Vec2{0, std::min(highest, contentLength({room, 0}))} : ScrollView::measure(room);
}
float ItemList::contentLength(Vec2 size) {
  if (count_ == 0)
    return 0;
  cell_ = Layout::of(*row(0).object).wantedSize();
  const float room = sideways ? size.y + gap.value.y : size.x + gap.value.x;
  float& wide = sideways ? cell_.y : cell_.x;
  const float space = sideways ? gap.value.y : gap.value.x;
  // n cells have n - 1 gaps between them, so room has one gap added: a width of 320 with cells of
  // 96 and gaps of 16 gives 336 / 112 = 3. The small addend keeps rounding from losing a column.
  across_ = static_cast<std::size_t>(
      std::max(1, columns.value > 0 ? columns.value : static_cast<int>(room / (wide + space) + 0.001f)));
  if (stretches)
    wide = room / static_cast<float>(across_) - space;
  const auto lines = static_cast<float>((count_ + across_ - 1) / across_);
  return sideways ? lines * (cell_.x + gap.value.x) - gap.value.x : lines * (cell_.y + gap.value.y) - gap.value.y;
}

void ItemList::showIn(Row& row, std::size_t index) {
  SceneObject& item = *row.object;
  if (std::exchange(row.index, index) != index) {
    row.stale = true;
    // The object is about to stand for another item, so the focus inside it must not go along.
    if (const Selectable* focused = the<Focus>().focused(); focused && focused->object().isBelow(item))
      the<Focus>().focus(nullptr);
  }
  // Cleared before the call, so an item that throws is not tried again until its index changes or
  // fill is called.
  if (!std::exchange(row.stale, false))
    return;
  try {
    show_(item, index);
  } catch (...) {
    logError("Item {} of '{}': {}", index, object().path(), textOf(std::current_exception()));
  }
  if (Selectable* widget = item.get<Selectable>())
    widget->selected = static_cast<int>(index) == selected.value;
}
void ItemList::moved() {
  if (count_ == 0) {
    for (Row& row : rows_) {
      row.index = kNoIndex;
      if (row.object)
        row.object->setActive(false);
    }
    return;
  }
  const float step = sideways ? cell_.x + gap.value.x : cell_.y + gap.value.y;
  if (step <= 0)
    return;
  // One line more than can be seen on both sides: the keyboard goes there.
  const auto lines = static_cast<std::size_t>(viewLength() / step) + 4;
  const auto firstLine = static_cast<std::size_t>(std::max(0.f, std::floor(offset() / step) - 1));
  const std::size_t slots = std::min(lines * across_, (count_ + across_ - 1) / across_ * across_);
  const std::size_t first = firstLine * across_, end = std::min(first + slots, count_);
  if (rows_.size() < slots) {  // some items get another row
    row(slots - 1);
    // Index 7 was in row 1 of six but belongs in row 7 of nine. Old places are cleared, or two
    // rows could claim the same index.
    for (std::size_t i = 0; i < rows_.size(); ++i)
      if (rows_[i].index % rows_.size() != i)
        rows_[i].index = kNoIndex;
  }
  Unwatched unwatched;
  for (std::size_t i = first; i < end; ++i) {
    Row& to = row(i % rows_.size());
    SceneObject& object = *to.object;
    showIn(to, i);
    const auto line = static_cast<float>(i / across_), place = static_cast<float>(i % across_);
    const Vec2 at = sideways ? Vec2{line, place} : Vec2{place, line};
    Layout::of(object).place(at.x * (cell_.x + gap.value.x), at.y * (cell_.y + gap.value.y), cell_);
    object.setActive(true);
  }
  // Without its index a hidden item is not found by at(), and showIn fills it anew when it is
  // needed again.
  for (Row& row : rows_)
    if (row.object && (row.index < first || row.index >= end)) {
      row.index = kNoIndex;
      row.object->setActive(false);
    }
}
}  // namespace eng
