// Tools to see what bots see, and to let one drive.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Ui.Sandbox/Autopilot/PathFinder.h"
#include "Ui.Sandbox/Tools/DebugMarks.h"
#include "Ui.Sandbox/Tools/DebugTool.h"

namespace Quarnel::Menu {
class DebugMapFindPath : public DebugTool {  // the way between two cells: alt and the mouse buttons choose them
  DESCRIBED(DebugMapFindPath)
 public:
  enum class PathAlgorithm { BreadthFirst, AStar };
  friend constexpr const char* names(PathAlgorithm) { return "breadth-first a-star"; }
  // Set by the template:
  eng::Vec2 setStartPoint, setEndPoint;  // the first cells; (0, 0): none
  PathAlgorithm _algorithm = PathAlgorithm::AStar;
  int countFindPathIterations = 0;

 protected:
  void created() override;
  void update() override;

 private:
  std::optional<GameServer::Point> _startPathPoint, _endPathPoint;
  std::unique_ptr<GameServer::TileGridData> _tileGridData;
  DebugMarks _marks;
};

class DebugAiTools : public DebugTool {  // how far a shot from the mouse would fly in each direction
  DESCRIBED(DebugAiTools)
 public:
  void Show(bool yes) { setEnabled(yes); }

 protected:
  void created() override { setEnabled(false); }
  void update() override;
  void becameInactive() override;

 private:
  std::vector<GameServer::Point> _points;  // kept for its memory
  DebugMarks _marks;
};

class ShowBotTask : public DebugTool {  // what the bot under the mouse does
  DESCRIBED(ShowBotTask)
 protected:
  void update() override;

 private:
  eng::Part<eng::Label> label{this, "bot"};
};

class DebugSwitchTankAI : public DebugTool {  // lets a bot drive the own tank, or takes it back
  DESCRIBED(DebugSwitchTankAI)
 public:
  void SwitchAI();

 protected:
  void created() override;
};
}  // namespace Quarnel::Menu
