// Path searches that tools can follow step by step. Bots have a better one: PathFindingAITask.
#pragma once
#include <memory>
#include <optional>
#include <queue>
#include <set>
#include "Ui.Sandbox/Autopilot/MinHeap.h"
#include "Ui.Sandbox/Autopilot/TileGridData.h"

namespace Quarnel::GameServer {
class NetworkRoom;

struct PathDebugInfo {
  int countIterations;  // how many nodes the search has looked at
};

class PathFinder {  // for one search between two nodes of a grid, which must outlive it
 public:
  using Path = std::vector<const TilePoint*>;  // from the start to the end
  virtual ~PathFinder() = default;
  // Goes on for ten nodes. Nothing: it is not done. Else whether `finalPath` leads to the end now.
  std::optional<bool> StepFindPath(Path& finalPath);
  bool FindPath(Path& finalPath);  // all steps at once
  PathDebugInfo GetDebugInfo() const { return {_countLastIterations}; }

  static constexpr int MaximumSearchIteration = 5000;
  static void UpdateTileGrid(const NetworkRoom& room, std::unique_ptr<TileGridData>& tileGridData);  // before a search

 protected:
  PathFinder(TileGridData& grid, TilePoint& start, TilePoint& end);
  // The nodes that were reached, each of them once. In which order they are looked at makes the kind of search.
  virtual void Add(TilePoint& reached) = 0;
  virtual TilePoint* TakeNext() = 0;  // none: all were looked at

 private:
  void Expand(TilePoint& from);
  bool IsCanMoveByGround(const RectInt& cells) const;
  TileGridData& _grid;
  TilePoint &_start, &_end;
  std::set<const TilePoint*> _visited;
  int _countLastIterations = 0;
};

class PathFinderAStarImpl final : public PathFinder {  // first those through which the way seems shortest
 public:
  PathFinderAStarImpl(TileGridData& grid, TilePoint& start, TilePoint& end)
      : PathFinder(grid, start, end), _frontier(Nearer{&end}) {}

 protected:
  void Add(TilePoint& reached) override { _frontier.Add(&reached); }
  TilePoint* TakeNext() override { return _frontier.Count() > 0 ? _frontier.Remove() : nullptr; }

 private:
  struct Nearer {
    const TilePoint* end;
    bool operator()(const TilePoint* a, const TilePoint* b) const;
  };
  MinHeap<TilePoint*, Nearer> _frontier;
};

class PathFinderBfsImpl final : public PathFinder {  // in all directions alike
 public:
  PathFinderBfsImpl(TileGridData& grid, TilePoint& start, TilePoint& end) : PathFinder(grid, start, end) {}

 protected:
  void Add(TilePoint& reached) override { _frontier.push(&reached); }
  TilePoint* TakeNext() override;

 private:
  std::queue<TilePoint*> _frontier;
};
}  // namespace Quarnel::GameServer
