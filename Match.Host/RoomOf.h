#pragma once
#include "Api/Records/MatchResult.h"
#include "Api/StandIn/MatchHost.h"
#include "GameServer.Records/PlayerState.h"
#include "GameServer/Rooms/RoomCreateData.h"

namespace Quarnel::MatchHosting {
// An order in the match server's words, and what a player's match has brought in the backend's.
GameServer::RoomCreateData RoomOf(const Api::StandIn::MatchOrder& order);
Api::MatchPlayerResult ResultOf(const GameServer::PlayerState& player);
}  // namespace Quarnel::MatchHosting
