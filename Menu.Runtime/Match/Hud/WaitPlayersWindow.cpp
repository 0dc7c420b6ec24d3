#include "Menu.Runtime/Match/Hud/WaitPlayersWindow.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Effects/GameSceneSoundPlayer.h"

namespace Quarnel::Menu {
CLASS(WaitPlayersWindow, eng::Component) {}

std::string WaitPlayersWindow::TextOf(int seconds) { return seconds <= 0 ? "Start" : std::to_string(seconds); }

static bool IsWaiting() { return eng::the<BattleDataModel>().RoomStatus() == GameServer::RoomStatus::PreGameWaiting; }
void WaitPlayersWindow::display() {
  rootContent->setActive(IsWaiting());
  if (!IsWaiting())
    return;
  const float left = battleDataModel().BattleTimerSeconds();
  timerLabel->text = TextOf(static_cast<int>(left));
  const auto alphaAt = [](float seconds) { return std::clamp(seconds / 5, 0.f, 1.f); };
  _backGraphic->setAlpha(alphaAt(left));
  _fade = eng::tween(_backGraphic, &eng::Graphic::alpha, &eng::Graphic::setAlpha, alphaAt(left - 1), 1)
              .ease(eng::Ease::Linear);  // until the clock tells the next second
}
void WaitPlayersWindow::becameActive() {
  on(
      [] {
        return IsWaiting() ? std::optional(static_cast<int>(battleDataModel().BattleTimerSeconds())) : std::nullopt;
      },
      [this](std::optional<int> seconds) {
        if (seconds && std::exchange(_lastTimeToSoundTick, *seconds) != *seconds)
          GameSceneSoundPlayer::Instance().PlayBombTick();
      });
}
}  // namespace Quarnel::Menu
