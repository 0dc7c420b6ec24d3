// A map as a level designer checks it: where tanks fit, which ways they have, who sees whom.
#pragma once
#include <algorithm>
#include <array>
#include "GameServer.Map.Core/MapInstance.h"
#include "GameServer.Map.Core/MapUtils.h"

namespace Quarnel::GameServer {
struct Mark {
  enum Kind { Spawn, Base, FlagBase, FlagPlace } kind;
  std::int32_t team;
  Point at;  // what appears there covers the cells from two before to one after
};

class MapSurvey {
 public:
  explicit MapSurvey(const MapInstance& map) : _map(map), width(map.Layer().Width), height(map.Layer().Height) {
    _fits.resize(map.Layer().Data.size());
    forEachCell([&](Point p) {
      _fits[index(p)] = all(volumeAt(p), [&](const MapTile* tile) { return !tile || tile->CanMove.value_or(true); });
      if (const MapTile* tile = tileAt(p); tile && tile->Pivot) {
        const Point at{p.x, p.y + 1};
        if (tile->Respawn)
          marks.push_back({Mark::Spawn, tile->Team, at});
        if (tile->TeamBase)
          marks.push_back({Mark::Base, tile->Team, at});
        if (tile->FlagBase)
          marks.push_back({Mark::FlagBase, tile->Team, at});
        if (tile->FlagSpawn)
          marks.push_back({Mark::FlagPlace, tile->Team, at});
      }
    });
  }

 private:
  const MapInstance& _map;

 public:
  const int width, height;
  std::vector<Mark> marks;

  std::vector<Point> places(Mark::Kind kind, std::optional<std::int32_t> team = {}) const {
    std::vector<Point> found;
    for (const Mark& mark : marks)
      if (mark.kind == kind && (!team || mark.team == *team))
        found.push_back(mark.at);
    return found;
  }
  static RectInt volumeAt(Point p) { return {p.x - 2, p.y - 2, 4, 4}; }
  bool fits(Point p) const { return isInside(p) && _fits[index(p)]; }
  void block(Point p, bool blocked) {  // with something of a tank's size
    for (int x = p.x - 3; x <= p.x + 3; ++x)
      for (int y = p.y - 3; y <= p.y + 3; ++y)
        if (isInside({x, y}))
          _blocked[index({x, y})] += blocked ? 1 : -1;
  }
  bool isFree(Point p) const { return fits(p) && _blocked[index(p)] == 0; }

  // Could a tank there part the ways around it? Not while all free places around it hang together.
  bool canPartWays(Point p) const {
    int parts = 0;
    Point at{p.x - 4, p.y - 4};
    bool before = isFree({at.x, at.y + 1});
    for (const Direction side : {Direction::Right, Direction::Down, Direction::Left, Direction::Up})
      for (int i = 0; i < 8; ++i, at = MapUtils::GetNextPoint(at, side)) {
        const bool now = isFree(at);
        parts += now && !before;
        before = now;
      }
    return parts > 1;
  }

  // The length of a tank's way from one place to all others; -1 where it can't go.
  std::vector<int> waysFrom(std::vector<Point> queue) const {  // the shortest from any of these
    std::vector<int> ways(_fits.size(), -1);
    for (const Point from : queue)
      ways[index(from)] = 0;
    for (std::size_t i = 0; i < queue.size(); ++i)
      for (const Direction dir : {Direction::Left, Direction::Right, Direction::Up, Direction::Down})
        if (const Point next = MapUtils::GetNextPoint(queue[i], dir); isFree(next) && ways[index(next)] < 0) {
          ways[index(next)] = ways[index(queue[i])] + 1;
          queue.push_back(next);
        }
    return ways;
  }
  std::vector<Point> middle() const {  // the shores, where a lake lies there
    std::vector<Point> nearest;
    const auto far = [&](Point p) { return std::abs(2 * p.x - width) + std::abs(2 * p.y - height); };
    forEachCell([&](Point p) {
      if (!isFree(p) || (!nearest.empty() && far(p) > far(nearest[0])))
        return;
      if (!nearest.empty() && far(p) < far(nearest[0]))
        nearest.clear();
      nearest.push_back(p);
    });
    return nearest;
  }

  // Can a tank at one place hit a tank at the other, maybe after a small move aside?
  bool seeEachOther(Point a, Point b) const {
    const auto passes = [](const MapTile* t) { return !t || t->CanBulletMove.value_or(t->CanMove.value_or(true)); };
    const auto lane = [&](int from, int to, int first, int last, bool across) {  // bullets are two cells wide
      for (int row = first; row < last; ++row)
        if (all(across ? RectInt{from, row, to - from, 2} : RectInt{row, from, 2, to - from}, passes))
          return true;
      return false;
    };
    return lane(std::min(a.x, b.x), std::max(a.x, b.x), std::max(a.y, b.y) - 2, std::min(a.y, b.y) + 1, true) ||
           lane(std::min(a.y, b.y), std::max(a.y, b.y), std::max(a.x, b.x) - 2, std::min(a.x, b.x) + 1, false);
  }

  // How many tanks can lie in wait under bushes, side by side.
  int ambushes() const {
    std::vector<RectInt> found;
    forEachCell([&](Point p) {
      const RectInt volume = volumeAt(p);
      if (fits(p) && all(volume, [](const MapTile* tile) { return tile && tile->SortLayer > 0; }) &&
          std::ranges::none_of(found, [&](const RectInt& other) { return other.Overlaps(volume); }))
        found.push_back(volume);
    });
    return static_cast<int>(found.size());
  }

  template <class F>
  bool all(const RectInt& area, F accepts) const {  // false also when it leaves the map
    for (int x = area.x; x < area.xMax(); ++x)
      for (int y = area.y; y < area.yMax(); ++y)
        if (!isInside({x, y}) || !accepts(tileAt({x, y})))
          return false;
    return true;
  }

  std::size_t index(Point p) const { return static_cast<std::size_t>(_map.Layer().PointToIndex(p.x, p.y)); }
  bool isInside(Point p) const { return p.x >= 0 && p.y >= 0 && p.x < width && p.y < height; }
  const MapTile* tileAt(Point p) const { return _map.TryGetTileById(_map.Layer().Data[index(p)]); }
  template <class F>
  void forEachCell(F visit) const {
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x)
        visit(Point{x, y});
  }

 private:
  std::vector<bool> _fits;  // may a tank stand there?
  std::vector<int> _blocked = std::vector<int>(_map.Layer().Data.size());
};
}  // namespace Quarnel::GameServer
