/*
 * Shows the chosen text and opens a popup with all of them. Clicks and code alike just set
 * `chosen`; `refresh` compares it with `told_`, and a difference updates label and list and calls
 * `changed`.
 */
#include "Engine/Ui/DropDown.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Button.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/HitArea.h"
#include "Engine/Ui/Layout.h"

namespace eng {
CLASS(DropDown, Selectable) {
  c.field("chosen", &Self::chosen).field("changed", &Self::changed);
  c.field("options", &Self::options_);
}
CLASS(OptionRow, Component) {}
void OptionRow::display() {
  const bool isChosen = get<Selectable>()->selected();
  mark->setActive(isChosen);
  label->type = typeOf(isChosen ? "bold" : "body");
}

static constexpr float kEdge = 8;    // between the panel and the list
static constexpr float kMost = 480;  // the height of a long list

void DropDown::created() {
  // So that the value it starts with isn't reported as a change.
  told_ = chosen.value;
  label->text = chosenText();
  popup->object().setActive(false);
  whileAlive().on(list->click, [this](int index) {
    // Closed first, so followers of `changed` already find it closed.
    close();
    chosen = index;
  });
  whileAlive().on(HitArea::of(popup->object()).down, [this](const PointerEvent&) { close(); });
}
void DropDown::becameInactive() {
  close();
  Selectable::becameInactive();
}
std::string DropDown::chosenText() const {
  // -1 turns into the largest size_t, which is beyond any list, and so gives the empty text.
  const auto index = static_cast<std::size_t>(chosen());
  return index < options_.size() ? options_[index] : std::string();
}
void DropDown::setOptions(std::vector<std::string> options) {
  if (options == options_)
    return;
  options_ = std::move(options);
  if (isOpen())
    close();
  chosen = 0;
  // Needed here, because `refresh` sees no difference if the first was chosen before.
  label->text = chosenText();
}
void DropDown::refresh(Affects what) {
  Selectable::refresh(what);
  if (told_ == chosen.value)
    return;
  told_ = chosen.value;
  label->text = chosenText();
  list->selected = told_;
  changed(int(told_));
}

void DropDown::open() {
  if (options_.empty())
    return;
  const Canvas* own = layout().canvas();
  popup->order = own ? own->order.value + 1 : 0;
  popup->object().setActive(true);
  list->selected = chosen.value;
  list->show<OptionRow>(options_);
  // The corners go by way of the screen into the units of the popup, where the room is measured.
  const auto low = popup->layout().fromScreen(layout().corners()[0]);
  const auto high = popup->layout().fromScreen(layout().corners()[2]);
  if (!low || !high)
    return close();
  const Rect screen = popup->layout().rect();
  const float below = low->y - screen.y, above = screen.top() - high->y;
  const float wanted = std::min(kMost, list->length() + 2 * kEdge);
  // With 100 below, 300 above and 200 wanted it goes up at its full height. With 100 below and 60
  // above it stays below and shrinks to 100.
  const bool goesUp = below < wanted && above > below;
  const float height = std::min(wanted, goesUp ? above : below);
  panel->setSize({high->x - low->x, height});
  panel->setLocalPosition({(low->x + high->x) / 2, goesUp ? high->y + height / 2 : low->y - height / 2});
  // With none chosen, -1, the list starts at its first row.
  list->reveal(static_cast<std::size_t>(std::max(0, chosen.value)));
  if (const SceneObject* option = list->at(static_cast<std::size_t>(chosen.value)))
    option->get<Selectable>()->focus();
  the<Focus>().onEscape(whileOpen_, [this] { close(); });
}
void DropDown::close() {
  if (!popup || !isOpen())
    return;
  whileOpen_.clear();
  const Selectable* focused = the<Focus>().focused();
  // Asked before the popup goes inactive, while the focus is still where the player left it. It
  // returns to the drop-down only from within the popup, so a focus that has moved elsewhere stays
  // there.
  const bool within = focused && focused->object().isBelow(popup->object());
  popup->object().setActive(false);
  if (within && active())
    focus();
}
}  // namespace eng
