#include "Client/Game.h"
#include "Client/AuthorizationSystem.h"
#include "Client/DummyGameClientProvider.h"
#include "Client/FriendSystem.h"
#include "Client/GarageSystem.h"
#include "Client/HttpGameClientProvider.h"
#include "Client/Leaderboards.h"
#include "Client/LogoutSystem.h"
#include "Client/MatchGroupSystem.h"
#include "Client/MatchModeSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Client/OtherProfileSystem.h"
#include "Client/PaymentSystem.h"
#include "Client/ServerRegionSystem.h"
#include "Client/StaticDataSystem.h"
#include "Client/StoreSystem.h"
#include "Client/UserEventSystem.h"
#include "Client/UserNotificationSystem.h"
#include "Client/VersionSystem.h"
#include "Client/WalletSystem.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Application/ApplicationServices.h"

namespace Quarnel::Client {
Game& Game::Instance() {
  if (Game* game = eng::Context::current().serviceOrNone<Game>())
    return *game;
  const bool BuildWithoutServerRequests = Common::ExtendedPlayerPrefs::GetInt("debug.dummy_mode", 0) == 1;
  return Build(BuildWithoutServerRequests ? DummyGameClientProvider::Get() : HttpGameClientProvider::Get());
}
Game& Game::Build(std::unique_ptr<IGameClient> client) {
  Game& game = eng::Context::current().provide(std::unique_ptr<Game>(new Game));  // systems ask for it while it is made
  game.Init(std::move(client));
  return game;
}
void Game::Init(std::unique_ptr<IGameClient> client) {
  RegisterBean(std::move(client));
  // Of several systems that follow the same thing, the first in this list hears of it first.
  RegisterSystem(std::make_unique<AuthorizationSystem>());
  RegisterSystem(std::make_unique<UserEventSystem>());
  RegisterSystem(std::make_unique<GarageSystem>());
  RegisterSystem(std::make_unique<MatchmakingSystem>());
  RegisterSystem(std::make_unique<TankLeaderboardSystem>());
  RegisterSystem(std::make_unique<UserLeaderboardSystem>());
  RegisterSystem(std::make_unique<KillStatsSystem>());
  RegisterSystem(std::make_unique<LogoutSystem>());
  RegisterSystem(std::make_unique<VersionSystem>());
  RegisterSystem(std::make_unique<MatchModeSystem>());
  RegisterSystem(std::make_unique<StaticDataSystem>());
  RegisterSystem(std::make_unique<WalletSystem>());
  RegisterSystem(std::make_unique<StoreSystem>());
  RegisterSystem(std::make_unique<FriendSystem>());
  RegisterSystem(std::make_unique<OtherProfileSystem>());
  RegisterSystem(std::make_unique<MatchGroupSystem>());
  RegisterSystem(std::make_unique<UserNotificationSystem>());
  RegisterSystem(std::make_unique<ServerRegionSystem>());
  RegisterSystem(std::make_unique<PaymentSystem>());
  for (std::size_t i = 0; i < _systems.size(); ++i)  // one may register another
    _systems[i]->OnInit();
  _systems.clear();
  _inited = true;
  on(eng::the<eng::ApplicationServices>().quitting, [] { Get<UserEventSystem>()->Dispose(); });
}
}  // namespace Quarnel::Client
