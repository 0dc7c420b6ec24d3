/*
 * Decides which widget hears the keyboard and moves the focus among widgets. A key press goes
 * first to the latest follower of onPress(), then to the widget from hearer(), and only if neither
 * takes it to lead(), which handles Tab, arrows, Escape, Return and Space. taken_ records who took
 * the press, so that repeats go the same way. settle() moves a covered widget from focused_ to
 * covered_ and back, and hearer() runs it before a key is delivered. go() gathers the reachable
 * widgets anew for each step.
 */
#include "Engine/Ui/Focus.h"
#include <cmath>
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Canvases.h"
#include "Engine/Ui/ItemList.h"
#include "Engine/Ui/ScrollView.h"
#include "Engine/Ui/Tree.h"

namespace eng {
template <class F>
static bool guarded(const Selectable& widget, F call) {  // what fails was meant for it
  try {
    return call();
  } catch (...) {
    logError("{} on '{}': {}", widget.type().name, widget.object().path(), textOf(std::current_exception()));
    return true;
  }
}
static bool tell(Selectable& widget, const InputEvent& event) {
  return guarded(widget, [&] { return widget.key(event); });
}
static Rect onScreen(const Layout& layout) {
  const auto corners = layout.corners();
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [low, high] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return {left, low, right - left, high - low};
}
// Keys get wherever the pointer can, so they stay in an open window, and to all that can be scrolled there.
static bool isReachable(const Selectable& widget) {
  if (!widget.active() || !widget.isUsable() || !widget.takesPointer())
    return false;
  // A widget scrolled out of its view is judged by the view instead: with its centre outside, seen
  // moves to the view, and so on outward through nested views. What lies topmost at the centre of
  // seen must then belong to it.
  const Layout* seen = &widget.layout();
  for (const Layout* l = seen->parent(); l; l = l->parent())
    if (ScrollView* view = l->get<ScrollView>(); view && !onScreen(*l).contains(onScreen(*seen).centre()))
      seen = l;
  const auto found = the<Canvases>().under(onScreen(*seen).centre());
  return !found.empty() && found.front()->object().isBelow(seen->object());
}

Focus::Focus() {
  subscriptions_.on(the<Input>().events, [this](const InputEvent& event) {
    if (event.kind == InputEvent::KeyDown)
      keyDown(event);
    else if (event.kind == InputEvent::KeyRepeat)
      keyRepeat(event);
    else if (Selectable* now = event.kind == InputEvent::Text ? hearer() : nullptr)
      tell(*now, event);
  });
}

// ---- who has it
void Focus::focus(Selectable* widget) {
  Selectable* before = focused();
  if (before == widget)
    return;
  if (before && widget && !isReachable(*before))
    covered_.emplace_back(before);
  // Set before anybody is told, so a follower of lostFocus sees the new state and may move the
  // focus again; gotFocus is then skipped below.
  focused_ = widget;
  const auto tellOf = [](Selectable& one, const Event<>& event) {
    one.refresh(Affects::Picture);
    guarded(one, [&] { return event(), true; });
  };
  if (before)
    tellOf(*before, before->lostFocus);
  if (widget && focused_ == widget)
    tellOf(*widget, widget->gotFocus);
}
void Focus::follow(Selectable* pressed) {
  // focus() returns at once when the pressed widget already has the focus, so the redraw that
  // takes the mark off is asked for here.
  if (std::exchange(shown_, false) && focused())
    focused()->refresh(Affects::Picture);
  focus(pressed);
}
// Takes the focus from a widget that is covered, and gives it back to the latest that is free again. One that has left
// the screen meanwhile does not get it back.
void Focus::settle() {
  if (focused_ && !isReachable(*focused_)) {
    covered_.push_back(focused_);
    focus(nullptr);
  }
  Ref<Selectable> free;
  // Goes from the oldest to the latest, so the last free one wins: with A and B both free again,
  // both leave the list and B gets the focus, or neither if another widget has it now.
  std::erase_if(covered_, [&](const Ref<Selectable>& one) {
    const bool stands = one && one->active();
    if (stands && !isReachable(*one))
      return false;
    free = stands ? one : free;
    return true;
  });
  if (free && !focused_)
    focus(free.get());
}

// ---- keys
// The widget to which keys go. Where they drive something, that is only one into which one types.
Selectable* Focus::hearer() {
  settle();
  Selectable* now = focused();
  const Canvas* canvas = now ? now->layout().canvas() : nullptr;
  return now && (!canvas || canvas->keys || now->types()) ? now : nullptr;
}
void Focus::keyDown(const InputEvent& event) {
  // Only the latest press of a key counts: if nobody takes this one, no entry remains and took()
  // is false.
  std::erase_if(taken_, [&](const Taken& taken) { return taken.key == event.key; });
  const bool isMeantFor = tellLatest(*hears_, event);
  Selectable* now = hearer();
  const bool heard = isMeantFor || (now && tell(*now, event));
  // The widget stays empty for a press that a follower of onPress() took, so its repeats go to no
  // widget.
  if ((heard || lead(event)) && event.key != Key::None)
    taken_.push_back({event.key, !heard, isMeantFor ? nullptr : now});
}
void Focus::keyRepeat(const InputEvent& event) {  // goes to the widget that has taken the press, and to no other
  const auto taken = std::ranges::find(taken_, event.key, &Taken::key);
  if (taken == taken_.end())
    return;
  Selectable* now = hearer();
  // A held Tab or arrow goes on from widget to widget; lead() turns down repeats of Escape, Return
  // and Space.
  if (taken->leads)
    lead(event);
  else if (now && taken->by == now)
    tell(*now, event);
}
bool Focus::lead(const InputEvent& event) {
  if (event.modifiers & ~Modifier::Shift)
    return false;
  const auto arrow = [&](Way way) {
    return (focused() || std::ranges::all_of(the<Canvases>().all(), &Canvas::keys)) && go(way);
  };
  switch (event.key) {
    case Key::Tab: return go(event.modifiers & Modifier::Shift ? Way::Previous : Way::Next);
    case Key::LeftArrow: return arrow(Way::Left);
    case Key::RightArrow: return arrow(Way::Right);
    case Key::UpArrow: return arrow(Way::Up);
    case Key::DownArrow: return arrow(Way::Down);
    case Key::Escape: return event.kind == InputEvent::KeyDown && tellLatest(*ends_, event);
    case Key::Return:
    case Key::KeypadEnter:
    case Key::Space: {  // only what is marked: a button that was clicked is not pressed again by chance
      if (event.kind != InputEvent::KeyDown)
        return false;
      if (Selectable* now = shown_ ? hearer() : nullptr)
        return guarded(*now, [&] { return now->press(), true; });
      // Return that presses no marked widget goes to the latest follower of onReturn(); Space does
      // not.
      return event.key != Key::Space && tellLatest(*answers_, event);
    }
    default: return false;
  }
}

static auto always(std::function<void()> call) {
  return [call = std::move(call)](const InputEvent&) { return call(), true; };
}
void Focus::onEscape(Subscriptions& owner, std::function<void()> ends, Place place) {
  follow(ends_, owner, always(std::move(ends)), place);
}
void Focus::onReturn(Subscriptions& owner, std::function<void()> answers) {
  follow(answers_, owner, always(std::move(answers)));
}
void Focus::onPress(Subscriptions& owner, std::function<bool(const InputEvent&)> hears) {
  follow(hears_, owner, std::move(hears));
}
// The callback at the owner's end shares the list, so removal works even after this Focus is gone,
// and the shared pointer is the identity by which the call is erased. A new Lowest goes in front
// of earlier ones, so its turn comes after theirs.
void Focus::follow(const std::shared_ptr<Followers>& all, Subscriptions& owner,
                   std::function<bool(const InputEvent&)> call, Place place) {
  const auto added = std::make_shared<std::function<bool(const InputEvent&)>>(std::move(call));
  all->insert(place == Lowest ? all->begin() : all->end(), added);
  owner.atEnd([all, added] { std::erase(*all, added); });
}
// Only the last follower is asked; if it returns false, the one before it is not tried. One that
// throws counts as having taken the key.
bool Focus::tellLatest(const Followers& all, const InputEvent& event) {
  if (all.empty())
    return false;
  const auto latest = all.back();  // it may end its own subscription
  try {
    return (*latest)(event);
  } catch (...) {
    logError("After the key {}: {}", nameOf(event.key), textOf(std::current_exception()));
    return true;
  }
}

// ---- from widget to widget
// All that keys lead to, in their order. Rows of a list are used again for others, and lie in any order.
static void addStops(const SceneObject& object, std::vector<Selectable*>& all) {
  if (Selectable* widget = object.get<Selectable>(); widget && widget->active())
    all.push_back(widget);
  if (const ItemList* list = object.get<ItemList>())
    for (const SceneObject* item : list->items())
      addStops(*item, all);
  else
    eachChild(object, [&](const Layout& child) { addStops(child.object(), all); });
}
// How far it is this way: less for what lies straight ahead. Infinite for what lies elsewhere.
float Focus::distance(const Rect& from, const Rect& to, Way way) {
  const Vec2 step = to.centre() - from.centre();
  const float gapX = std::max({0.f, to.x - from.right(), from.x - to.right()});
  const float gapY = std::max({0.f, to.y - from.top(), from.y - to.top()});
  const bool across = way == Way::Left || way == Way::Right;
  const float ahead = way == Way::Left ? -step.x : way == Way::Right ? step.x : way == Way::Up ? step.y : -step.y;
  const float gapAhead = across ? gapX : gapY, gapBeside = across ? gapY : gapX;
  if (ahead <= 0 || (gapAhead <= 0 && gapBeside > 0))
    return INFINITY;
  // From a 10 by 10 square at 0, 0 to the right, an equal one at 20, 0 costs 20. One at 20, 20
  // costs 20 ahead, 4 * 10 for the gap beside and 20 / 4 for the offset, 65 in all.
  return ahead + 4 * gapBeside + std::abs(across ? step.y : step.x) / 4;
}
bool Focus::go(Way way) {
  const auto& canvases = the<Canvases>();
  std::vector<Selectable*> all;
  canvases.settle();
  for (const Canvas* canvas : canvases.all())
    if (canvas->keys)
      addStops(canvas->object(), all);
  std::erase_if(all, [&](const Selectable* widget) { return !isReachable(*widget); });
  if (all.empty())
    return false;
  const auto now = std::ranges::find(all, focused());
  const auto leads =
      std::ranges::find_if(all, [](const Selectable* s) { return s->look.value && s->look.value->leads; });
  Selectable* next = leads == all.end() ? all.front() : *leads;
  if (now != all.end() && (way == Way::Next || way == Way::Previous)) {
    const std::size_t count = all.size(), at = static_cast<std::size_t>(now - all.begin());
    // Wraps at both ends: of 3 widgets, Previous from index 0 gives (0 + 2) % 3 = 2.
    next = all[(at + (way == Way::Next ? 1 : count - 1)) % count];
  } else if (now != all.end()) {
    // The focus stays where it is when nothing lies that way, and the key still counts as used.
    next = *now;
    const Rect from = onScreen((*now)->layout());
    float best = INFINITY;
    for (Selectable* widget : all)
      if (const float far = widget == *now ? INFINITY : distance(from, onScreen(widget->layout()), way); far < best) {
        best = far;
        next = widget;
      }
  }
  shown_ = true;
  next->refresh(Affects::Picture);
  focus(next);
  next->reached();
  // isReachable() also lets widgets through that are scrolled out of sight, so the view has to
  // bring them in.
  if (ScrollView* view = next->object().parent() ? next->object().parent()->getAbove<ScrollView>() : nullptr)
    view->reveal(next->layout());
  return true;
}
}  // namespace eng
