#include "Engine/Ui/Interaction.h"
#include <algorithm>
#include "Engine/Draw/Markup.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Group.h"
#include "Engine/Ui/ItemList.h"
#include "Engine/Ui/ScrollView.h"
#include "Engine/Ui/Tree.h"

namespace eng {
static constexpr float kDragStart = 12;  // units
static constexpr double kNew = 0.4;      // seconds

Interaction::Interaction() {
  if (const Engine& engine = Engine::current(); engine.hasLibrary())
    for (const auto& [name, colour] : engine.library().colours())
      the<MarkupColours>().named[name] = colour;
  subscriptions_.on(the<Input>().events, [this](const InputEvent& event) { handle(event); });
  subscriptions_.on(the<Screen>().settles, [this] {
    settle();
    if (!std::exchange(uncovers_, false) && std::ranges::none_of(canvases_, &Canvas::repaint_))
      return;
    settleFocus();
    if (!aim_)
      return;
    const Chain now = chainAt(*aim_);  // something may have come there
    aim(now, *aim_);
    if (mouse_)
      hover(now);
  });
}
void Interaction::settle() const {
  for (std::size_t i = 0; i < canvases_.size(); ++i)  // those who follow sizes may open or close one
    canvases_[i]->settle();
}
void Interaction::add(Canvas& canvas) {
  canvases_.insert(
      std::ranges::upper_bound(canvases_, canvas.order.value, {}, [](Canvas* c) { return c->order.value; }), &canvas);
}
void Interaction::remove(Canvas& canvas) {
  std::erase(canvases_, &canvas);
  uncovers_ = true;
}

// ---- what lies under the pointer
void Interaction::collect(const Layout& layout, Vec2 local, std::vector<Layout*>& found) {
  const Vec2 size = layout.size_, corner = -(size * layout.pivot_);
  const bool within = Rect{corner.x, corner.y, size.x, size.y}.contains(local);
  bool takes = false, clips = false, touchable = true;
  eachWidget(layout.object(), [&](Widget& widget) {
    takes |= widget.takesPointer();
    clips |= widget.clips();
    if (const Group* group = &widget.type() == &Group::info() ? static_cast<Group*>(&widget) : nullptr)
      touchable &= group->touchable.value;
  });
  if (!touchable || (clips && !within))
    return;
  for (SceneObject* c = layout.object().lastChild(); c; c = c->previous())
    if (c->activeSelf()) {
      const Layout& child = Layout::of(*c);
      const Affine place = child.placement(size, layout.pivot_);
      if (!child.isCanvas() && place.area() != 0)
        collect(child, place.inverse()(local), found);
    }
  if (within && takes)
    found.push_back(const_cast<Layout*>(&layout));
}
std::vector<Layout*> Interaction::under(Vec2 pixels) const {
  settle();
  std::vector<Layout*> found;
  for (std::size_t i = canvases_.size(); i-- > 0;)
    collect(canvases_[i]->layout(), canvases_[i]->toScreen().inverse()(pixels), found);
  return found;
}
Interaction::Chain Interaction::chainAt(Vec2 pixels) const {
  Chain chain;
  const auto found = under(pixels);
  for (Layout* l = found.empty() ? nullptr : found.front(); l; l = l->get<Canvas>() ? nullptr : l->parent())
    chain.emplace_back(l);
  return chain;
}

// ---- telling widgets
bool Interaction::tell(const Ref<Layout>& target, const PointerEvent& event) const {
  if (!target || !target->object().active())
    return false;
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
Ref<Layout> Interaction::bubble(const Chain& chain, const PointerEvent& event, std::size_t from) const {
  for (std::size_t i = from; i < chain.size(); ++i)
    if (tell(chain[i], event))
      return chain[i];
  return {};
}

// ---- telling the one who has the focus
template <class F>
static bool guarded(const Selectable& widget, F call) {  // what fails was meant for it
  try {
    return call();
  } catch (...) {
    logError("{} on '{}': {}", widget.type().name, widget.object().path(), textOf(std::current_exception()));
    return true;
  }
}
static bool tellKey(Selectable& widget, const InputEvent& event) {
  return guarded(widget, [&] { return widget.key(event); });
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
    case InputEvent::KeyDown: return keyDown(event);
    case InputEvent::KeyRepeat: return keyRepeat(event);
    case InputEvent::Text:
      if (Selectable* now = hearer())
        tellKey(*now, event);
      return;
    case InputEvent::KeyUp: return;
  }
}
void Interaction::hover(Chain now) {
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
void Interaction::aim(const Chain& chain, Vec2 at) {
  const Ref<Layout> top = chain.empty() ? Ref<Layout>() : chain.front();
  const bool moved = at != aim_;
  aim_ = at;
  if (top != aimed_.layout)
    aimed_ = {top, moved ? -kNew : Context::current().clock.realTime}, aimedFrom_ = at;
  else if ((at - aimedFrom_).length() > kDragStart * the<Screen>().scale())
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
  const auto came = [&, now = Context::current().clock.realTime](const Newcomer& one) {
    return now - one.since < kNew && std::ranges::count(chain, one.layout);
  };
  return came(aimed_) || std::ranges::any_of(newcomers_, came);
}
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
  const bool showed = std::exchange(showsFocus_, false);
  Selectable* next = nullptr;
  for (const Ref<Layout>& one : press.chain)
    if (Selectable* widget = one ? one->get<Selectable>() : nullptr; widget && !next && widget->isUsable()) {
      const Canvas* canvas = one->canvas();
      next = widget->types() || (canvas && canvas->keys) ? widget : nullptr;
    }
  if (showed && focused())
    focused()->refresh(Affects::Picture);
  if (!isNew(press.chain)) {
    focus(next);
    press.pressed = bubble(press.chain, {.kind = PointerEvent::Down,
                                         .pointer = event.pointer,
                                         .button = event.button,
                                         .at = event.at,
                                         .moved = {},
                                         .from = event.at});
  }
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
    if (press.drags)
      tell(press.drags, drag);
    else if (press.pressed && tell(press.pressed, drag))
      press.drags = press.pressed;
    else if ((event.at - press.from).length() > kDragStart * the<Screen>().scale()) {
      const auto at = std::ranges::find(press.chain, press.pressed);
      const auto from = press.pressed && at != press.chain.end() ? at - press.chain.begin() + 1 : 0;
      press.drags = bubble(press.chain, drag, static_cast<std::size_t>(from));
      if (press.drags) {
        PointerEvent cancel = drag;
        cancel.kind = PointerEvent::Cancel;
        tell(std::exchange(press.pressed, {}), cancel);
      }
    }
    press.last = event.at;
    if (i < presses_.size() && presses_[i].pointer == event.pointer)
      presses_[i] = std::move(press);
  }
}
void Interaction::note(const InputEvent& event) {
  mouse_ = event.pointer == 0 ? std::optional(event.at) : std::nullopt;
}
void Interaction::up(const InputEvent& event) {
  const bool gone = event.kind == InputEvent::PointerGone;
  note(event);
  if (gone) {
    mouse_.reset();
    aim_.reset();
  }
  std::vector<Press> ended;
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
    const bool strayed = press.drags && (event.at - press.from).length() > kDragStart * the<Screen>().scale();
    end.kind = PointerEvent::Click;
    if (const auto at = std::ranges::find(now, press.pressed); press.pressed && !strayed && at != now.end())
      bubble(now, end, static_cast<std::size_t>(at - now.begin()));
  }
  hover(mouse_ ? chainAt(*mouse_) : Chain());
}

// ---- the keyboard
void Interaction::focus(Selectable* widget) {
  Selectable* before = focus_.get();
  if (before == widget)
    return;
  if (before && widget && !isReachable(*before))
    covered_.emplace_back(before);
  focus_ = widget;
  const auto tellOf = [](Selectable& one, const Event<>& event) {
    one.refresh(Affects::Picture);
    guarded(one, [&] { return event(), true; });
  };
  if (before)
    tellOf(*before, before->lostFocus);
  if (widget && focus_ == widget)
    tellOf(*widget, widget->gotFocus);
}
// Takes the focus from what is covered, and gives it back to the latest that is free again. Who has left the screen
// meanwhile does not get it back.
void Interaction::settleFocus() {
  if (focus_ && !isReachable(*focus_)) {
    covered_.push_back(focus_);
    focus(nullptr);
  }
  Ref<Selectable> free;
  std::erase_if(covered_, [&](const Ref<Selectable>& one) {
    const bool stands = one && one->active();
    if (stands && !isReachable(*one))
      return false;
    free = stands ? one : free;
    return true;
  });
  if (free && !focus_)
    focus(free.get());
}

// The one to which keys go. Where they drive something, that is only one who types.
Selectable* Interaction::hearer() {
  settleFocus();
  Selectable* now = focused();
  const Canvas* canvas = now ? now->layout().canvas() : nullptr;
  return now && (!canvas || canvas->keys || now->types()) ? now : nullptr;
}
void Interaction::keyDown(const InputEvent& event) {
  std::erase_if(taken_, [&](const Taken& taken) { return taken.key == event.key; });
  Selectable* now = hearer();
  const bool heard = now && tellKey(*now, event);
  if ((heard || lead(event)) && event.key != Key::None)
    taken_.push_back({event.key, heard ? now : nullptr});
}
void Interaction::keyRepeat(const InputEvent& event) {  // goes to who has taken the press, and to nobody else
  const auto taken = std::ranges::find(taken_, event.key, &Taken::key);
  if (taken == taken_.end())
    return;
  Selectable* now = hearer();
  if (!taken->by)
    lead(event);
  else if (taken->by == now)
    tellKey(*now, event);
}
bool Interaction::lead(const InputEvent& event) {
  if (event.modifiers & ~Modifier::Shift)
    return false;
  const auto arrow = [&](Way way) { return (focused() || std::ranges::all_of(canvases_, &Canvas::keys)) && go(way); };
  switch (event.key) {
    case Key::Tab: return go(event.modifiers & Modifier::Shift ? Way::Previous : Way::Next);
    case Key::LeftArrow: return arrow(Way::Left);
    case Key::RightArrow: return arrow(Way::Right);
    case Key::UpArrow: return arrow(Way::Up);
    case Key::DownArrow: return arrow(Way::Down);
    case Key::Escape: return event.kind == InputEvent::KeyDown && tellLatest(*ends_, "escape");
    case Key::Return:
    case Key::KeypadEnter:
    case Key::Space: {  // only what is marked: a button that was clicked is not pressed again by chance
      if (event.kind != InputEvent::KeyDown)
        return false;
      if (Selectable* now = showsFocus_ ? hearer() : nullptr)
        return guarded(*now, [&] { return now->press(), true; });
      return event.key != Key::Space && tellLatest(*answers_, "return");
    }
    default: return false;
  }
}

void Interaction::onEscape(Subscriptions& owner, std::function<void()> ends, bool lowest) {
  follow(ends_, owner, std::move(ends), lowest);
}
void Interaction::onReturn(Subscriptions& owner, std::function<void()> answers) {
  follow(answers_, owner, std::move(answers), false);
}
void Interaction::follow(const std::shared_ptr<Followers>& all, Subscriptions& owner, std::function<void()> call,
                         bool lowest) {
  const auto added = std::make_shared<std::function<void()>>(std::move(call));
  all->insert(lowest ? all->begin() : all->end(), added);
  owner.atEnd([all, added] { std::erase(*all, added); });
}
bool Interaction::tellLatest(const Followers& all, const char* key) {
  if (all.empty())
    return false;
  const auto latest = all.back();  // it may end its own subscription
  try {
    (*latest)();
  } catch (...) {
    logError("After the {} key: {}", key, textOf(std::current_exception()));
  }
  return true;
}

static Rect onScreen(const Layout& layout) {
  const auto corners = layout.corners();
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [low, high] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return {left, low, right - left, high - low};
}
// Where the pointer can get, the keys can get too, so they stay in an open window; and to what can be scrolled there.
bool Interaction::isReachable(const Selectable& widget) const {
  if (!widget.active() || !widget.isUsable() || !widget.takesPointer())
    return false;
  const Layout* seen = &widget.layout();
  for (const Layout* l = seen->parent(); l; l = l->parent())
    if (ScrollView* view = l->get<ScrollView>(); view && !onScreen(*l).contains(onScreen(*seen).centre()))
      seen = l;
  const auto found = under(onScreen(*seen).centre());
  return !found.empty() && found.front()->object().isBelow(seen->object());
}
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
bool Interaction::go(Way way) {
  std::vector<Selectable*> all;
  settle();
  for (const Canvas* canvas : canvases_)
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
    next = all[(at + (way == Way::Next ? 1 : count - 1)) % count];
  } else if (now != all.end()) {
    next = *now;
    const Rect from = onScreen((*now)->layout());
    float best = INFINITY;
    for (Selectable* widget : all) {
      if (widget == *now)
        continue;
      const Rect to = onScreen(widget->layout());
      const Vec2 way2 = to.centre() - from.centre();
      const float gapX = std::max({0.f, to.x - from.right(), from.x - to.right()});
      const float gapY = std::max({0.f, to.y - from.top(), from.y - to.top()});
      const bool across = way == Way::Left || way == Way::Right;
      const float ahead = way == Way::Left ? -way2.x : way == Way::Right ? way2.x : way == Way::Up ? way2.y : -way2.y;
      if (ahead <= 0 || ((across ? gapX : gapY) <= 0 && (across ? gapY : gapX) > 0))
        continue;
      const float distance = ahead + 4 * (across ? gapY : gapX) + std::abs(across ? way2.y : way2.x) / 4;
      if (distance < best) {
        best = distance;
        next = widget;
      }
    }
  }
  showsFocus_ = true;
  next->refresh(Affects::Picture);
  focus(next);
  if (ScrollView* view = next->object().parent() ? next->object().parent()->getAbove<ScrollView>() : nullptr)
    view->reveal(next->layout());
  return true;
}
}  // namespace eng
