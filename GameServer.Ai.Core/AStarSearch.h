// One A* search, which can stop and wait in the middle. AStartAlg.h has the calls for it.
//
// The open nodes lie in a plain list. The first of those with the lowest f comes next, and the last one takes its
// place; so ties decide between equal paths, always in the same way. All else that is known of a node lies in an array
// by the node's number.
#pragma once
#include <algorithm>
#include <limits>
#include "GameServer.Ai.Core/CellMap.h"
#include "GameServer.Ai.Core/PoolSupport.h"

namespace Quarnel::GameServer {
enum class SearchCheck { GoOn, Stop, Wait };

struct AStarMemory {
  struct Node {
    Point point;
    int gScore, fScore;
    int cameFrom = -1;
    int openIndex = -1;
    bool closed = false;
  };
  std::vector<Node> nodes;  // the start has the number 0
  CellMap<int> numbers;
  std::vector<int> open, openFScores;  // side by side
  std::vector<Point> neighbors;

  void clear() {
    nodes.clear();
    numbers.clear();
    open.clear();
    openFScores.clear();
    neighbors.clear();
  }
};

template <class GoalReached, class GFunc, class FFunc, class Neighbors>
class AStarSearch {
 public:
  AStarSearch(Point start, GoalReached goalReached, GFunc gFunc, FFunc fFunc, Neighbors neighborsFunc)
      : _goalReached(std::move(goalReached)),
        _gFunc(std::move(gFunc)),
        _fFunc(std::move(fFunc)),
        _neighborsFunc(std::move(neighborsFunc)) {
    _memory->clear();
    _memory->numbers.at(start, 0);
    _minFScore = _fFunc(start);
    _memory->nodes.push_back({start, 0, _minFScore});
    open(0);
  }

  // Searches on to the end. `check` is asked for every step that is looked at, and may end the search or let it wait:
  // then this returns false, and the next call goes on with that step.
  template <class Check>
  bool Run(Check check) {
    std::vector<Point>& neighbors = _memory->neighbors;
    for (;; ++_next) {
      while (_next == neighbors.size())
        if (!expandNext())
          return true;
      const Point neighbor = neighbors[_next];
      if (!std::exchange(_waited, false)) {
        if (const int before = node(_current).cameFrom; before >= 0 && node(before).point == neighbor)
          continue;
        const SearchCheck answer = check();
        _waited = answer == SearchCheck::Wait;
        _stopped = answer == SearchCheck::Stop;
        if (_waited || _stopped)
          return _stopped;
      }
      examine(neighbor);
    }
  }

  // Appends the path to the goal, or to the node that came nearest to it. True: it is the goal.
  bool BuildResponse(std::vector<Point>& path) const {
    const int end = _goal >= 0 ? _goal : _stopped && !_memory->open.empty() ? nearestOpen() : _nearPoint;
    const std::size_t before = path.size();
    for (int number = end; number >= 0; number = node(number).cameFrom)
      path.push_back(node(number).point);
    std::reverse(path.begin() + static_cast<std::ptrdiff_t>(before), path.end());
    return _goal >= 0;
  }

 private:
  using Node = AStarMemory::Node;
  Node& node(int number) const { return _memory->nodes[static_cast<std::size_t>(number)]; }

  void open(int number) {
    node(number).openIndex = static_cast<int>(_memory->open.size());
    _memory->open.push_back(number);
    _memory->openFScores.push_back(node(number).fScore);
  }
  static int firstMinimum(const std::vector<int>& scores) {  // in two passes, of which the first takes many at once
    int lowest = std::numeric_limits<int>::max();
    for (const int score : scores)
      lowest = std::min(lowest, score);
    return static_cast<int>(std::ranges::find(scores, lowest) - scores.begin());
  }
  bool expandNext() {  // false at the end
    auto& [nodes, numbers, open, scores, neighbors] = *_memory;
    neighbors.clear();
    _next = 0;
    if (open.empty())
      return false;
    const auto index = static_cast<std::size_t>(firstMinimum(scores));
    _current = open[index];
    if (_goalReached(node(_current).point)) {
      _goal = _current;
      return false;
    }
    node(open.back()).openIndex = static_cast<int>(index);
    open[index] = open.back();
    scores[index] = scores.back();
    open.pop_back();
    scores.pop_back();
    node(_current).openIndex = -1;
    node(_current).closed = true;
    _neighborsFunc(node(_current).point, neighbors);
    return true;
  }
  void examine(Point neighbor) {
    const int cost = _gFunc(node(_current).point, neighbor);
    if (cost < 0)
      return;
    const int gScore = node(_current).gScore + cost;
    const auto [number, isNew] = _memory->numbers.at(neighbor, static_cast<int>(_memory->nodes.size()));
    if (isNew)
      _memory->nodes.push_back({neighbor, gScore, 0});
    else if (gScore >= node(number).gScore)
      return;
    const int distance = _fFunc(neighbor);
    if (distance < _minFScore) {
      _minFScore = distance;
      _nearPoint = number;
    }
    Node& found = node(number);
    found.cameFrom = _current;
    found.gScore = gScore;
    found.fScore = gScore + distance;
    if (found.openIndex >= 0)
      _memory->openFScores[static_cast<std::size_t>(found.openIndex)] = found.fScore;
    else if (!found.closed)  // a closed one keeps the better way, but is not looked at again
      open(number);
  }
  int nearestOpen() const {
    const auto distance = [this](int number) { return node(number).fScore - node(number).gScore; };
    return *std::ranges::min_element(_memory->open, {}, distance);
  }

  GoalReached _goalReached;
  GFunc _gFunc;
  FFunc _fFunc;
  Neighbors _neighborsFunc;
  PoolSupport<AStarMemory>::Handle _memory = PoolSupport<AStarMemory>::Get();
  std::size_t _next = 0;  // of the neighbours
  int _current = 0, _goal = -1;
  int _nearPoint = 0;
  int _minFScore;  // the lowest distance so far, that of _nearPoint
  bool _waited = false, _stopped = false;
};
}  // namespace Quarnel::GameServer
