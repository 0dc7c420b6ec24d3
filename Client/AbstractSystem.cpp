#include "Client/AbstractSystem.h"
#include "Client/Game.h"

namespace Quarnel::Client {
IGameClient& AbstractSystem::Backend() { return *Game::Get<IGameClient>(); }
}  // namespace Quarnel::Client
