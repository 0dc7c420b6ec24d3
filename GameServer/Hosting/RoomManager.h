// All rooms of this process, and who gets into them. `<RoomManager/>` stands in the match's scenes.
#pragma once
#include <unordered_map>
#include "GameServer.Records/MatchMessages.h"
#include "GameServer/Bonuses/BonusTemplates.h"
#include "GameServer/Hosting/WrongIds.h"
#include "GameServer/Network/GameNetworkManager.h"
#include "GameServer/Rooms/NetworkRoom.h"

namespace Quarnel::GameServer {
class RoomManager : public eng::Component {
  DESCRIBED(RoomManager)
 public:
  using RoomRef = eng::Ref<NetworkRoom>;
  // Throws when the id is taken. A failure leaves nothing of the room.
  NetworkRoom& CreateRoomToServer(const RoomCreateData& request);
  const std::vector<std::pair<std::string, RoomRef>>& GetRooms() const { return _rooms; }  // in the order of creation
  NetworkRoom* GetRoom(const std::string& roomId) const;
  NetworkRoom* TryGetRoomByConnection(std::uint32_t connection) const;
  // The oldest that expects this player; one whose match is over only if there is no other.
  NetworkRoom* FindRoomByPlayerId(const std::string& playerId) const;
  eng::Task<> CloseRoomAsync(std::string roomId, std::string cause);  // completes it at once; it goes with the frame

  eng::Stream<RoomRef> EventRoomCreate, EventRoomCompleted;
  eng::Stream<CloseRoomData> EventRoomClose;
  eng::Stream<PlayerCompleteData> EventPlayerComplete;

 protected:
  void created() override;

 private:
  void RegisterTemplates();
  NetworkRoom& Get();
  void Release(NetworkRoom& room);
  void ReleaseAll();
  void forget(NetworkRoom& room);
  void OnChangeMap(NetworkRoom& room, const std::string& mapName);
  void createTileMap(NetworkRoom& room, const std::string& mapName);
  void createModeHandler(NetworkRoom& room);
  const eng::Template& GetMatchModeTemplate(MatchModeType mode) const;
  void createTeams(NetworkRoom& room);
  void build(NetworkRoom& room, const RoomCreateData& request);

  void HandleClientAuth(const eng::NetConnectionRef& from, const ClientAuthRequestMessage& request);
  static void SendClientAuthResponse(const eng::NetConnectionRef& to, std::int32_t code,
                                     std::optional<std::string> message = {});
  void OnServerDisconnect(const eng::NetConnectionRef& connection);

  // Set by the scene:
  eng::Ref<GameNetworkManager> gameNetworkManager;
  const eng::Template *roomTemplate = nullptr, *_teamTemplate = nullptr;
  const eng::Template *_deathMatchTemplate = nullptr, *_captureFlagTemplate = nullptr, *_baseCaptureTemplate = nullptr;
  const eng::Template* tileMapTemplate = nullptr;
  std::vector<const eng::Template*> spawnTemplates;  // of all pooled objects but the bonuses
  const BonusTemplates* bonusTemplates = nullptr;

  std::vector<std::pair<std::string, RoomRef>> _rooms;
  std::unordered_map<std::string, std::vector<RoomRef>> _roomsOfPlayer;  // by ids, in the order of creation
  struct Bound {
    RoomRef room;
    std::string playerId;
  };
  std::unordered_map<std::uint32_t, Bound> _bindConnectionToRoom;
  WrongIds _wrongIds;
};
}  // namespace Quarnel::GameServer
