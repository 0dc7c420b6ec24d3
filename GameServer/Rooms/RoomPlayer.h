// The room's record of one player.
#pragma once
#include <map>
#include "Engine/Net/NetServer.h"
#include "GameServer.Records/PlayerData.h"
#include "GameServer.Records/PlayerState.h"

namespace Quarnel::GameServer {
class NetworkTank;

struct RoomPlayer {
  GameServer::PlayerData PlayerData;
  std::string alias;                        // what clients call the player, instead of the id that opens the match
  eng::NetConnectionRef networkConnection;  // the one bound last; none before the first
  eng::NetConnectionRef displaced;          // the one before it, if it had to give up the tank
  eng::Ref<NetworkTank> tank;
  std::map<std::string, ConnectionInfo> connections;  // latencies by address
};
}  // namespace Quarnel::GameServer
