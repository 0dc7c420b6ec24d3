#include "Menu.Runtime/Match/Hud/FinishMatchView.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/Group.h"
#include "Engine/Window/Input.h"
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"
#include "Menu.Runtime/Match/Hud/IsCovered.h"
#include "Menu.Runtime/Shared/Keys/InputSystem.h"

namespace Quarnel::Menu {
using eng::Layout;

CLASS(FinishMatchView, eng::Component) {
  c.field("duration1", &Self::duration1).field("duration2", &Self::duration2).field("duration3", &Self::duration3);
  c.field("_ease1", &Self::_ease1).field("_ease2", &Self::_ease2);
  c.field("_labelStart", &Self::_labelStart).field("_bottomStart", &Self::_bottomStart);
}
static double Now() { return eng::Context::current().clock.time; }

void FinishMatchView::created() {
  Hide();
  whileAlive().on(_quitButton->click, [this] { OnQuit(); });
}
void FinishMatchView::becameActive() {
  on(
      [] {
        const auto tank = battleDataModel().LocalPlayer();
        return tank && tank->TankStatus().onCompleted();
      },
      [this](bool completed) {
        _result.cancel();
        if (completed)
          _result = untilDestroyed(ShowResultAsync());
        else
          Hide();
      });
}
eng::Task<> FinishMatchView::ShowResultAsync() {
  constexpr double kLastBlow = 0.5;  // seconds, in which one sees what has ended the match
  co_await eng::delay(kLastBlow);
  if (const auto tank = battleDataModel().LocalPlayer()) {
    SetVictory(IsVictory(tank->TankStatus().position()));
    Show();
  }
}

std::optional<bool> FinishMatchView::IsVictory(int position) {
  return position == 0 ? std::nullopt : std::optional(position == 1);
}
void FinishMatchView::SetVictory(std::optional<bool> victory) {
  _victory->setActive(victory == true);
  _defeat->setActive(victory == false);
  _draw->setActive(!victory);
  const auto& sounds = GameSceneSoundPlayer::Instance();
  victory == true ? sounds.PlayWinGame() : sounds.PlayLoseGame();
}
void FinishMatchView::Continue() {
  if (!IsCovered(*this))
    _quitButton->click();
}
void FinishMatchView::update() {
  if (const auto& input = eng::the<eng::Input>(); input.isHeld(eng::Key::Space) || input.wentDown(eng::Key::Space))
    _spaceRestsSince = std::max(_spaceRestsSince, Now());
}
void FinishMatchView::Hide() {
  _tween.stop();
  _keys.clear();
  _content->setActive(false);
}
void FinishMatchView::Show() {
  constexpr float kFrom = 10;
  Hide();
  _content->setActive(true);
  auto& keys = InputSystem::Instance();
  for (const char* key : {"Return", "KeypadEnter"})
    keys.Bind(_keys, key, "Continue", [this] { Continue(); });
  _spaceRestsSince = Now() + static_cast<double>(duration1 + duration3);  // by then the button stands
  keys.Bind(_keys, "Space", "Continue", [this] {
    constexpr double kRest = 1;
    if (Now() >= _spaceRestsSince + kRest)
      Continue();
  });
  eng::Group& fade = eng::Group::of(_labelFadeGroup->object());
  _labelFadeGroup->setY(_labelStart);
  _labelFadeGroup->scale = {kFrom, kFrom};
  fade.alpha = 0;
  _bottom->setY(_bottomStart);

  const auto move = [](const eng::Ref<Layout>& what, double seconds) {
    return eng::tween(what, &Layout::y, &Layout::setY, 0, seconds);
  };
  eng::Sequence course;
  course.append(move(_labelFadeGroup, duration1).ease(_ease1));
  course.join(eng::tween(_labelFadeGroup, &Layout::scale, eng::Vec2{1, 1}, duration1).ease(_ease1));
  course.join(eng::tween(&fade, &eng::Group::alpha, 1, duration1).ease(_ease1));
  course.insert(duration1, move(_bottom, duration3).ease(_ease2)).wait(duration2);
  _tween = course;
}
}  // namespace Quarnel::Menu
