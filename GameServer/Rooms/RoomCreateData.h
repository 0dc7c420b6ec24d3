// The order to create one room.
#pragma once
#include "Engine/Base/Guid.h"
#include "GameServer.Records/PlayerData.h"
#include "GameServer.Records/RoomSettings.h"
#include "GameServer.Tasks/ManagedTask.h"

namespace Quarnel::GameServer {
struct RoomCreateData {
  std::int32_t MaxPlayers = 0;
  std::string MapName;  // one that no list has gives a random map
  eng::Guid MatchGuid;
  std::string RoomId;
  std::vector<PlayerData> players;  // one tank each
  std::optional<GameServer::RoomTimings> RoomTimings;
  bool noWaitFirstPlayer = false;                                // the pre-game wait begins at once
  std::optional<std::vector<SurvivalHitRange>> survivalTimings;  // none: the server's own; empty: no death zone
  std::vector<MapBonusType> bonusBlacklist;
  std::vector<ManagedTask> tasks;
  MatchModeType modeType = MatchModeType::Deathmatch;
  std::optional<CaptureFlagSettings> captureFlagSettings;
  std::optional<CaptureBaseSettings> captureBaseSettings;
};
}  // namespace Quarnel::GameServer
