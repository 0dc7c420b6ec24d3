// Rays of single cells, for tools and simple bots. They append.
#pragma once
#include <functional>
#include <set>
#include "GameServer/Rooms/NetworkRoom.h"

namespace Quarnel::GameServer::GameAiUtils {
// The start, then one cell after the other: until `funcTest` refuses one, if it is given, after `maxStep` steps, or
// with the first one outside of the map.
void RayCastByDirectionNonAlloc(Point startPoint, const NetworkRoom& room, Direction direction,
                                std::vector<Point>& rayPoints, const std::function<bool(Point)>& funcTest, int maxStep);
// All objects on such a ray. True: there are some now.
bool RayCastCollisionAllRoomObjectNoAlloc(Point startPoint, const NetworkRoom& room, Direction direction,
                                          std::set<NetworkRoomObject*>& roomObjects, int maxStep);
}  // namespace Quarnel::GameServer::GameAiUtils
