// Path searches that tools can follow step by step. Bots have a better one: PathFindingAITask.
#pragma once
#include <memory>
#include <optional>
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
  virtual std::optional<bool> StepFindPath(Path& finalPath) = 0;
  bool FindPath(Path& finalPath);  // all steps at once
  PathDebugInfo GetDebugInfo() const { return {_countLastIterations}; }

  static constexpr int MaximumSearchIteration = 5000;
  static void UpdateTileGrid(const NetworkRoom& room, std::unique_ptr<TileGridData>& tileGridData);  // before a search

 protected:
  int _countLastIterations = 0;
};

class PathFinderAStarImpl final : public PathFinder {
 public:
  PathFinderAStarImpl(TileGridData& grid, TilePoint& start, TilePoint& end);
  std::optional<bool> StepFindPath(Path& finalPath) override;

 private:
  struct Nearer {
    const TilePoint* end;
    bool operator()(const TilePoint* a, const TilePoint* b) const;
  };
  void Expand(TilePoint& from);
  bool IsCanMoveByGround(const RectInt& cells) const;
  TileGridData& _grid;
  TilePoint& _end;
  std::set<const TilePoint*> _visited;
  MinHeap<TilePoint*, Nearer> _frontier;
};

class PathFinderBfsImpl final : public PathFinder {  // a place for another way to search: it finds nothing yet
 public:
  std::optional<bool> StepFindPath(Path&) override { return false; }
};
}  // namespace Quarnel::GameServer
