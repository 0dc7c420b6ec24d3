// Tasks that steer the bot's tank, with the same means as a player's keys.
#pragma once
#include "Engine/Tasks/Task.h"
#include "GameServer.Ai.Core/AITask.h"
#include "GameServer.Map.Core/Direction.h"
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer {
// Keeps a key pressed. None: stands still.
class MoveAtDirectionAITask final : public AITask {
 public:
  explicit MoveAtDirectionAITask(GameServer::Direction direction) : Direction(direction) {}
  GameServer::Direction Direction;
  bool IsCompleted() const override { return false; }

 protected:
  void OnStart() override;
  void OnStop() override {}
};

// Turns on the spot.
class RotateAtAITask final : public AITask {
 public:
  explicit RotateAtAITask(GameServer::Direction direction = Direction::None) : Direction(direction) {}
  GameServer::Direction Direction;
  bool IsCompleted() const override;

 protected:
  void OnStart() override;
  void OnStop() override { _turn.cancel(); }

 private:
  eng::Latest _turn;
};

// Drives on until something is in the way, and now and then takes a turn.
class RandomMoveAITask final : public AITask {
 public:
  explicit RandomMoveAITask(int turnChance = 0) : TurnChance(turnChance) {}
  int TurnChance;  // percent, for each cell
  bool IsCompleted() const override { return false; }

 protected:
  void OnStart() override {}
  void OnStop() override {}
  void OnUpdate() override;

 private:
  bool TakeTurn();
  GameServer::Direction FindWay() const;  // a free one, else one through a wall that can be shot
  Point _point;                           // the last cell
};

// Drives towards a tank, and stands and faces it once it is near and in line. Complete when the target is dead, or when
// both ways towards it are blocked.
class FollowTargetAITask final : public AITask {
 public:
  explicit FollowTargetAITask(eng::Ref<NetworkTank> target = {}) : Target(target) {}
  eng::Ref<NetworkTank> Target;
  bool IsCompleted() const override;

 protected:
  void OnStart() override;
  void OnStop() override { _loop.cancel(); }

 private:
  eng::Task<> MoveToTargetAsync();
  bool HasRoomAside(GameServer::Direction ahead) const;
  eng::Latest _loop;
  bool _targetLoss = false;
};

// Follows a wall with one hand on it: the right one.
class MoveByHandAiTask final : public AITask {
 public:
  bool IsCompleted() const override { return false; }

 protected:
  void OnStart() override { _loop = DoAsync(); }
  void OnStop() override { _loop.cancel(); }

 private:
  eng::Task<> DoAsync();
  eng::Latest _loop;
  Point _prevPoint;
  bool _obstacleOnRightAtPrevPoint = false;
};
}  // namespace Quarnel::GameServer
