// The examples of GameServer/README.md, and the tank of Engine/Scene/README.md.
#include "GameServer/Hosting/RoomManagerServer.h"
#include "GameServer/Match/NetworkRoomLogic.h"
#include "GameServer/Network/ServerOnly.h"
#include "Tests/Engine/Base/Document.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

namespace Quarnel::GameServer {
namespace {
struct ExampleThing : NetworkRoomObject {
  void created() override {}
  void reused() override {}
  void destroyed() override { object().destroy(); }
  void Release() override {
    if (isServer() && IsServerActive("who asks"))
      NetworkRoomObject::Release();
  }
  void Clear() override {
    if (isClient() && !isClientOnly())
      NetworkRoomObject::Clear();
  }
};
struct ExampleService {
  RoomManagerServer& rooms;
  eng::Subscriptions follows;
  std::size_t players = 0;

  void Follow() {
    follows.on(rooms.Rooms().EventPlayerComplete, [](const PlayerCompleteData&) {});
    follows.on(rooms.Rooms().EventRoomClose, [](const CloseRoomData&) {});
  }
  eng::Task<> Leave(std::string roomId, std::string playerId) {
    players = rooms.GetRoom(roomId)->GetPlayers().size();
    co_await rooms.KillPlayerAsync(roomId, playerId, true);
  }
};

TEST(MatchExamplesTest, Compile) {
  EXPECT_EQ(Document("GameServer/README.md").examplesMissingIn({__FILE__}), Examples());

  const TemplateFolder folder;
  folder.write("match/Bullet.xml", "<object/>");
  folder.write("match/Gun.xml", "<object><object name='Muzzle'/></object>");
  folder.write("match/Tank.xml", Document("Engine/Scene/README.md").block("xml"));
  EXPECT_NO_THROW(folder.library()->load("match/Tank.xml"));
}
}  // namespace
}  // namespace Quarnel::GameServer
