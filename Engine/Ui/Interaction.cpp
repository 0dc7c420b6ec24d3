/*
 * Turns raw pointer input into presses, drags, clicks, wheel turns and hovering for widgets.
 * handle() sends each event to down(), move() or up(), which take the chain of layouts under the
 * pointer, from the topmost out to its canvas, and offer the event along it until one takes it. A
 * press stays in presses_ from down to up and remembers which layout took it and which one drags.
 * When the canvases have changed, settle() looks again at what lies under a resting pointer.
 */
#include "Engine/Ui/Interaction.h"
#include <algorithm>
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Canvases.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Tree.h"

namespace eng {
static constexpr double kNew = 0.4;  // seconds

static float dragStart() {  // pixels by which a press may move and still be a click
  constexpr float units = 12;
  return units * the<Screen>().scale();
}

Interaction::Interaction() {
  the<Focus>();
  subscriptions_.on(the<Input>().events, [this](const InputEvent& event) { handle(event); });
  subscriptions_.on(the<Screen>().settles, [this] { settle(); });
}
void Interaction::settle() {
  auto& canvases = the<Canvases>();
  canvases.settle();
  if (!canvases.changed())
    return;
  the<Focus>().settle();
  if (!aim_)
    return;
  const Chain now = chainAt(*aim_);  // something may have come there
  // The point is the same as before, so a different layout on top counts as newly come, and
  // isNew() holds off presses on it for a while.
  aim(now, *aim_);
  if (mouse_)
    hover(now);
}

// ---- what lies under the pointer, and how it hears of events
Interaction::Chain Interaction::chainAt(Vec2 pixels) {
  Chain chain;
  const auto found = the<Canvases>().under(pixels);
  for (Layout* l = found.empty() ? nullptr : found.front(); l; l = l->get<Canvas>() ? nullptr : l->parent())
    chain.emplace_back(l);
  return chain;
}
bool Interaction::tell(const Ref<Layout>& target, const PointerEvent& event) {
  if (!target || !target->object().active())
    return false;
  // Held as references, because a widget may remove others while it hears the event; each is
  // tested again before its turn. All widgets of the layout are told, even after one has taken the
  // event.
  std::vector<Ref<Widget>> widgets;
  eachWidget(target->object(), [&](Widget& widget) { widgets.emplace_back(&widget); });
  bool meant = false;
  for (const Ref<Widget>& widget : widgets)
    try {
      meant |= widget && widget->pointer(event);
    } catch (const Cancelled&) {
      meant = true;
    } catch (...) {
      logError("{} on '{}': {}", widget->type().name, widget->object().path(), textOf(std::current_exception()));
      meant = true;
    }
  return meant;
}
// Returns the layout that took the event, or none. A start above 0 skips the inner layouts.
Ref<Layout> Interaction::bubble(const Chain& chain, const PointerEvent& event, std::size_t from) {
  for (std::size_t i = from; i < chain.size(); ++i)
    if (tell(chain[i], event))
      return chain[i];
  return {};
}
void Interaction::hover(Chain now) {
  // hovered_ is replaced before anybody is told, so a nested call compares with the new state. A
  // layout in both chains, such as a panel around two buttons, hears nothing when the pointer goes
  // from one to the other.
  const Chain before = std::exchange(hovered_, now);
  const Vec2 at = the<Input>().pointer();
  const PointerEvent leave{.kind = PointerEvent::Leave, .at = at}, enter{.kind = PointerEvent::Enter, .at = at};
  for (const Ref<Layout>& one : before)
    if (!std::ranges::count(now, one))
      tell(one, leave);
  for (const Ref<Layout>& one : now)
    if (!std::ranges::count(before, one))
      tell(one, enter);
}

// ---- mouse and fingers
void Interaction::handle(const InputEvent& event) {
  switch (event.kind) {
    case InputEvent::PointerDown: return down(event);
    case InputEvent::PointerMove: return move(event);
    case InputEvent::PointerUp:
    case InputEvent::PointerGone: return up(event);
    case InputEvent::Wheel:
      bubble(chainAt(event.at), {.kind = PointerEvent::Wheel, .at = event.at, .moved = event.wheel});
      return hover(chainAt(event.at));
    default: return;  // keys: see Focus
  }
}
void Interaction::note(const InputEvent& event) {
  mouse_ = event.pointer == 0 ? std::optional(event.at) : std::nullopt;
}
// ---- what the player has aimed at
void Interaction::aim(const Chain& chain, Vec2 at) {
  const Ref<Layout> top = chain.empty() ? Ref<Layout>() : chain.front();
  const bool moved = at != aim_;
  aim_ = at;
  // A pointer that moved onto the layout was aimed at it, so since becomes -kNew and the layout is
  // old at once, even at time 0. One that appeared under a resting pointer gets the present time,
  // until the pointer moves farther than dragStart() on it.
  if (top != aimed_.layout)
    aimed_ = {top, moved ? -kNew : Context::current().clock.realTime}, aimedFrom_ = at;
  else if ((at - aimedFrom_).length() > dragStart())
    aimed_.since = -kNew;
}
void Interaction::comes(Layout& layout) {
  const double now = Context::current().clock.realTime;
  std::erase_if(newcomers_, [&](const Newcomer& one) { return now - one.since >= kNew || one.layout == &layout; });
  newcomers_.push_back({&layout, now});
}
bool Interaction::isNew(const Chain& chain) const {
  const Canvas* canvas = chain.empty() || !chain.front() ? nullptr : chain.front()->canvas();
  if (!canvas || !canvas->keys)  // where keys drive something, as in a battle, every press counts at once
    return false;
  // A newcomer may be anywhere in the chain, so a button in a window that has just come is new as
  // well.
  const auto came = [&, now = Context::current().clock.realTime](const Newcomer& one) {
    return now - one.since < kNew && std::ranges::count(chain, one.layout);
  };
  return came(aimed_) || std::ranges::any_of(newcomers_, came);
}

// ---- presses
void Interaction::down(const InputEvent& event) {
  Press press{.pointer = event.pointer,
              .button = event.button,
              .from = event.at,
              .last = event.at,
              .chain = chainAt(event.at),
              .pressed = {},
              .drags = {}};
  aim(press.chain, event.at);
  note(event);
  hover(press.chain);
  Selectable* next = nullptr;
  for (const Ref<Layout>& one : press.chain)
    if (Selectable* widget = one ? one->get<Selectable>() : nullptr; widget && !next && widget->isUsable()) {
      const Canvas* canvas = one->canvas();
      next = widget->types() || (canvas && canvas->keys) ? widget : nullptr;
    }
  // A press on something new moves no focus and is taken by nobody. It is still recorded below, so
  // it may become a drag but not a click.
  if (!isNew(press.chain)) {
    the<Focus>().follow(next);
    press.pressed = bubble(press.chain, {.kind = PointerEvent::Down,
                                         .pointer = event.pointer,
                                         .button = event.button,
                                         .at = event.at,
                                         .moved = {},
                                         .from = event.at});
  }
  // A second press of the same pointer and button replaces one whose end was not heard.
  std::erase_if(presses_, [&](const Press& p) { return p.pointer == event.pointer && p.button == event.button; });
  presses_.push_back(std::move(press));
}
void Interaction::move(const InputEvent& event) {
  note(event);
  const Chain now = chainAt(event.at);
  aim(now, event.at);
  hover(now);
  for (std::size_t i = 0; i < presses_.size(); ++i) {
    if (presses_[i].pointer != event.pointer)
      continue;
    Press press = presses_[i];  // a widget may do anything meanwhile
    const PointerEvent drag{.kind = PointerEvent::Drag,
                            .pointer = press.pointer,
                            .button = press.button,
                            .at = event.at,
                            .moved = event.at - press.last,
                            .from = press.from};
    // The layout that drags keeps the drag. Otherwise the pressed one is offered each move,
    // however short; if it declines, those further out are asked once the pointer has gone beyond
    // dragStart(). When one of them takes it, the pressed layout hears Cancel and is forgotten, so
    // that no click follows.
    if (press.drags)
      tell(press.drags, drag);
    else if (press.pressed && tell(press.pressed, drag))
      press.drags = press.pressed;
    else if ((event.at - press.from).length() > dragStart()) {
      const auto at = std::ranges::find(press.chain, press.pressed);
      // The pressed layout has just declined, so the search begins behind it: at 2 if it stands at
      // index 1, at 0 if nothing was pressed.
      const auto from = press.pressed && at != press.chain.end() ? at - press.chain.begin() + 1 : 0;
      press.drags = bubble(press.chain, drag, static_cast<std::size_t>(from));
      if (press.drags) {
        PointerEvent cancel = drag;
        cancel.kind = PointerEvent::Cancel;
        tell(std::exchange(press.pressed, {}), cancel);
      }
    }
    press.last = event.at;
    // The list may have changed while widgets were told, so the copy is written back only if the
    // place still holds this pointer.
    if (i < presses_.size() && presses_[i].pointer == event.pointer)
      presses_[i] = std::move(press);
  }
}
void Interaction::up(const InputEvent& event) {
  const bool gone = event.kind == InputEvent::PointerGone;
  note(event);
  if (gone) {
    mouse_.reset();
    aim_.reset();
  }
  std::vector<Press> ended;
  // Ended presses leave the list before any widget is told. A pointer that is gone ends its
  // presses with all buttons.
  std::erase_if(presses_, [&](Press& press) {
    const bool ends = press.pointer == event.pointer && (gone || press.button == event.button);
    if (ends)
      ended.push_back(std::move(press));
    return ends;
  });
  for (const Press& press : ended) {
    PointerEvent end{.kind = gone ? PointerEvent::Cancel : PointerEvent::Up,
                     .pointer = press.pointer,
                     .button = press.button,
                     .at = event.at,
                     .moved = event.at - press.last,
                     .from = press.from};
    const Chain now = gone ? Chain() : chainAt(event.at);
    if (press.drags && press.drags != press.pressed)
      tell(press.drags, end);
    tell(press.pressed, end);
    // Only a press that somebody dragged can stray, and only by where it ends: a drag that comes
    // back to within dragStart() of its beginning still clicks. The pressed layout must also still
    // lie under the pointer; the click is offered to it first, then outward.
    const bool strayed = press.drags && (event.at - press.from).length() > dragStart();
    end.kind = PointerEvent::Click;
    if (const auto at = std::ranges::find(now, press.pressed); press.pressed && !strayed && at != now.end())
      bubble(now, end, static_cast<std::size_t>(at - now.begin()));
  }
  // Without a mouse position, as after a finger, everything that was hovered hears Leave.
  hover(mouse_ ? chainAt(*mouse_) : Chain());
}
}  // namespace eng
