// The ways that are open to a tank, for driving, bots and bonuses. NetworkTankMoving offers these for its own tank.
#pragma once
#include "GameServer.Map.Core/Direction.h"
#include "GameServer.Map.Core/MapTile.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
class NetworkRoom;
class NetworkTank;
}  // namespace Quarnel::GameServer

namespace Quarnel::GameServer::TankWays {
bool IsCanMove(const NetworkTank& tank, const MapTile& tile);
bool IsCanMoveByGround(const NetworkTank& tank, const RectInt& area);
bool IsCanMove(const NetworkTank& tank, const RectInt& area);              // by ground and objects
bool IsCanMove(const NetworkTank& tank, Point from, Direction direction);  // one step
bool IsCanFly(const NetworkRoom& room, const RectInt& area);
// Would the step be free after a shot? Then `mapTile` is the tile that is in the way.
bool IsCanMoveAfterShot(const NetworkTank& tank, Point from, const RectInt& area, Direction direction,
                        const MapTile*& mapTile);
Point GetJumpPoint(const NetworkTank& tank, Direction direction, int distance);
}  // namespace Quarnel::GameServer::TankWays
