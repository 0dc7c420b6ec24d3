#include "GameServer/Ai/GameAiUtils.h"
#include <algorithm>
#include "GameServer.Map.Core/MapUtils.h"

namespace Quarnel::GameServer::GameAiUtils {
void RayCastByDirectionNonAlloc(Point startPoint, const NetworkRoom& room, Direction direction,
                                std::vector<Point>& rayPoints, const std::function<bool(Point)>& funcTest,
                                int maxStep) {
  const NetworkTileMap* map = room.TileMap();
  Point at = startPoint;
  rayPoints.push_back(at);
  for (int step = 0; step < maxStep && map && map->IsInMap(at); ++step) {
    at = MapUtils::GetNextPoint(at, direction);
    if (funcTest && !funcTest(at))
      return;
    rayPoints.push_back(at);
  }
}
bool RayCastCollisionAllRoomObjectNoAlloc(Point startPoint, const NetworkRoom& room, Direction direction,
                                          std::set<NetworkRoomObject*>& roomObjects, int maxStep) {
  std::vector<Point> ray;
  RayCastByDirectionNonAlloc(startPoint, room, direction, ray, {}, maxStep);
  NetworkRoom::Objects objects;
  room.GetAllObjectsNonAlloc(objects);
  for (NetworkRoomObject* object : objects)
    if (std::ranges::any_of(ray, [cells = object->Volume()](Point p) { return cells.Contains(p); }))
      roomObjects.insert(object);
  return !roomObjects.empty();
}
}  // namespace Quarnel::GameServer::GameAiUtils
