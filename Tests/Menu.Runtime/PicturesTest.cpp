// No test, but the pictures of the first page for Tools/pictures: the main menu, and ten seconds of a battle in which a
// bot drives the player's tank.
#include "GameServer/Ai/TankAIManager.h"
#include "GameServer/Match/NetworkRoomLogic.h"
#include "Tests/Menu.Runtime/PlayedMatches.h"

namespace Quarnel::Menu {
namespace {
TEST_F(PlayedMatchesTest, DISABLED_Pictures) {
  Save("menu");
  if (const char* seed = std::getenv("SEED"))
    matches.Engine().random = eng::Random(static_cast<std::uint64_t>(std::atoi(seed)));
  Pass(1);
  ClickText("Flag hunt");
  Pass(1.5);
  ClickText("5");
  Pass(0.2);
  Click("start");
  Until("the match", [] { return Drives(); });
  {
    const std::string id = *World().Present().Game->PlayerId;
    const eng::Context::Scope server(matches.Engine());
    Room().Logic().GetRoomPlayer(id)->tank->object().add<GameServer::TankAIManager>().InitAI({});
  }
  const auto hasFallen = [](const auto& player) { return player.second->TankStatus().isDead(); };
  Until("a hot fight", [&] { return std::ranges::any_of(eng::the<BattleDataModel>().Players, hasFallen); }, 200);
  for (int frame = 0; frame < 250; ++frame) {
    Pass(0.04);
    Save(fmt::format("battle-{:04}", frame));
  }
}
}  // namespace
}  // namespace Quarnel::Menu
