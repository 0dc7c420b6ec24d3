/*
 * Keeps one reading loop in `_stream`. A change of authorization or a return of focus cancels it,
 * and a new one starts only while a player is authorized. The loop reads one connection to its
 * end, pauses and opens the next, and what arrives goes out through `Events`.
 */
#include "Client/UserEventSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Http/Http.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
constexpr double beforeNextConnection = 5;  // seconds

void UserEventSystem::OnInit() {
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool) { Restart(); });
  on(eng::the<eng::ApplicationServices>().focusChanged, [this](bool focused) {
    if (!focused)
      return;
    eng::logInfo("Force reinit events subscription");
    Restart();
  });
}
void UserEventSystem::Dispose() {
  clear();
  _stream.cancel();
  Connected = false;
}
void UserEventSystem::Restart() {
  _stream.cancel();  // from here on the old loop changes nothing
  Connected = false;
  if (Game::Get<AuthorizationSystem>()->Authorized())
    _stream = SubscribeToEventsAsync();
}
Task<> UserEventSystem::SubscribeToEventsAsync() {
  for (;;) {
    try {
      co_await ReadEventsAsync();
    } catch (const std::exception& e) {
      // Only the first failure in a row is logged, until a received event resets the flag;
      // `CannotConnect` still hears of each one.
      if (!std::exchange(_failureTold, true))
        eng::logError("Connection broken: {}", e.what());
      CannotConnect(std::current_exception());
    }
    Connected = false;
    co_await eng::realDelay(beforeNextConnection);
  }
}
Task<> UserEventSystem::ReadEventsAsync() {
  const auto stream = Backend().Game().ProfileEvents();
  while (const auto event = co_await stream->Next()) {
    _failureTold = false;
    Connected = true;
    eng::logInfo("<color=gray>receive event `<b>{}</b>`</color> with data: {}", ToString(event->Event),
                 event->Data ? ToJson(*event->Data, JsonMode::Log) : "null");
    Events(*event);
  }
  // `Connected` is false whenever a connection starts, so it tells here whether this one brought
  // an event. If none came, the end counts as a failure.
  if (!Connected())
    throw eng::HttpError("live events can't be opened");
}
}  // namespace Quarnel::Client
