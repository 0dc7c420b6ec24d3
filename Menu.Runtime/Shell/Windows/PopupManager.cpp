#include "Menu.Runtime/Shell/Windows/PopupManager.h"
#include <algorithm>
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Tabs.h"

namespace Quarnel::Menu {
CLASS(PopupManager, eng::Component) { c.field("toast", &Self::_toast).field("hint", &Self::_hint); }

void PopupManager::OnCreated() {
  on(Client::Game::Get<Client::AuthorizationSystem>()->Authorized, [this](bool now, bool before) {
    if (before && !now && !_queue.empty())
      _queue.resize(1);  // the one in sight
  });
}
static eng::Layout& Fill(const eng::SceneObject& place, const PopupTask& task) {
  eng::SceneObject& toast = *place.find("tip");
  eng::Label& label = *toast.find("label")->get<eng::Label>();
  label.markup = task.Markup;
  label.wraps = !task.SingleLine;
  label.term = task.Message;
  return eng::Layout::of(toast);
}
// Moves it below tabs that it would cover: the player may look for one of them.
static void KeepClearOfTabs(eng::Layout& place) {
  constexpr float kGap = 8;
  const auto heightOf = [&](const eng::Layout& layout, std::size_t corner) {
    return place.parent()->fromScreen(layout.corners()[corner])->y;
  };
  for (const eng::Tabs* tabs : eng::Engine::current().root().activeBelow<eng::Tabs>()) {
    const float low = heightOf(tabs->layout(), 0), high = heightOf(tabs->layout(), 2), top = heightOf(place, 2);
    if (low < top && heightOf(place, 0) < high)
      place.setY(place.y() - (top - low + kGap));
  }
}
void PopupManager::Show(PopupTask task) {
  if (task.At && task.At->active())
    return ShowBeside(task);
  if (task.UnQueued)
    return ShowAbove(task, [] {});
  if (std::ranges::count(_queue, task.Message, &PopupTask::Message))
    return;
  if (!task.About.empty() && !_queue.empty())
    std::erase_if(_queue, [&, inSight = &_queue.front()](const PopupTask& waits) {
      return &waits != inSight && waits.About == task.About;
    });
  _queue.push_back(std::move(task));
  if (_queue.size() == 1)
    ShowNext();
}
eng::SceneObject& PopupManager::Make(const eng::Template& from) const {
  return eng::Engine::current().make(from, object().find("toasts"));
}
void PopupManager::Move(eng::Layout& toast, const PopupTask& task, float way, std::function<void()> hides) const {
  constexpr double kFade = 0.5;
  const double d = task.Duration, hidesAt = std::max(d, kFade) + kFade + d;
  const float rest = toast.y();
  eng::Group& group = eng::Group::of(toast.object());
  group.alpha = 0;
  eng::Sequence all;
  all.insert(0, eng::tween(&group, &eng::Group::alpha, 1, kFade));
  if (task.Moving) {
    const auto moveTo = [&](float y, double seconds) {
      return eng::tween(&toast, &eng::Layout::y, &eng::Layout::setY, y, seconds).ease(eng::Ease::Elastic);
    };
    toast.setY(rest - way);
    all.insert(0, moveTo(rest, d)).insert(hidesAt, moveTo(rest - way / 5, kFade));
  }
  all.callAt(hidesAt, std::move(hides)).insert(hidesAt, eng::tween(&group, &eng::Group::alpha, 0, kFade));
  all.call([gone = eng::Ref(toast.object().parent())] { gone ? gone->destroy() : void(); }).inRealTime();
}

void PopupManager::ShowAbove(const PopupTask& task, std::function<void()> hides) {
  eng::SceneObject& place = Make(*_toast);
  Move(Fill(place, task), task, 250, std::move(hides));
  KeepClearOfTabs(*_above.emplace_back(&eng::Layout::of(place)));
}
void PopupManager::ShowNext() {
  ShowAbove(_queue.front(), [this] {
    _queue.pop_front();
    if (!_queue.empty())
      ShowNext();
  });
}
void PopupManager::ShowBeside(const PopupTask& task) {
  for (const Hint& hint : _hints)
    if (hint.at == task.At && hint.place)
      hint.place->object().destroy();
  eng::SceneObject& place = Make(*_hint);
  eng::Layout& tip = Fill(place, task);
  Place(_hints.emplace_back(&eng::Layout::of(place), &tip, task.At));
  Move(tip, task, 24, [] {});
}
void PopupManager::Place(const Hint& hint) const {
  constexpr float kPointer = 16, kMargin = 24;
  const eng::Vec2 all = object().get<eng::Canvas>()->size(), own = hint.tip->size();
  const auto corners = hint.at->layout().corners();
  const eng::Vec2 low = *hint.place->parent()->fromScreen(corners[0]),
                  high = *hint.place->parent()->fromScreen(corners[2]);
  const float middle = (low.x + high.x) / 2, edge = std::max(0.f, (all.x - own.x) / 2 - kMargin);
  const float x = std::clamp(middle, -edge, edge);
  const bool above = high.y + kPointer + own.y < all.y / 2;
  hint.place->setAnchoredPosition({x, above ? high.y + kPointer + own.y / 2 : low.y - kPointer - own.y / 2});
  for (const auto& [name, shown] : {std::pair("down", above), std::pair("up", !above)}) {
    eng::SceneObject& pointer = *hint.tip->object().find(name);
    pointer.setActive(shown);
    eng::Layout::of(pointer).setX(std::clamp(middle - x, 32 - own.x / 2, own.x / 2 - 32));
  }
}
void PopupManager::update() {
  std::erase_if(_above, [](const auto& place) { return !place; });
  for (const auto& place : _above)
    KeepClearOfTabs(*place);  // a screen with tabs may open under it
  std::erase_if(_hints, [this](const Hint& hint) {
    const bool stands = hint.place && hint.tip && hint.at && hint.at->active();  // else it would point at nothing
    if (stands)
      Place(hint);
    else if (hint.place)
      hint.place->object().destroy();
    return !stands;
  });
}
}  // namespace Quarnel::Menu
