#include "Ui.Sandbox/Tools/DebugAi.h"
#include "Engine/Base/TypeName.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Ai/GameAiUtils.h"
#include "GameServer/Ai/TankAIManager.h"
#include "GameServer/Tanks/NetworkBullet.h"
#include "Menu.Runtime/Match/Input/PlayerInputManager.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Ui.Sandbox/Autopilot/TankAI.h"

namespace Quarnel::Menu {
using namespace GameServer;

CLASS(DebugMapFindPath, eng::Component) {
  c.field("setStartPoint", &Self::setStartPoint).field("setEndPoint", &Self::setEndPoint);
  c.field("_algorithm", &Self::_algorithm);
}
CLASS(DebugAiTools, eng::Component) { c.operation<&Self::Show>("Show"); }
CLASS(ShowBotTask, eng::Component) {}
CLASS(DebugSwitchTankAI, eng::Component) { c.operation<&Self::SwitchAI>("SwitchAI"); }

static constexpr eng::Colour kWay{61, 214, 163, 255}, kStart{255, 93, 71, 255}, kEnd{77, 183, 255, 255};
static eng::Vec3 inWorld(Point cell) { return NetworkTileMap::ConvertMapPointToWorldPosition(cell); }

// ---- paths
void DebugMapFindPath::created() {
  const auto cell = [](eng::Vec2 at) { return Point{static_cast<int>(at.x), static_cast<int>(at.y)}; };
  if (setStartPoint != eng::Vec2() && setEndPoint != eng::Vec2()) {
    _startPathPoint = cell(setStartPoint);
    _endPathPoint = cell(setEndPoint);
  }
  Bind("alt+MB0", "Set start point", [this] { _startPathPoint = CellUnderMouse(); });
  Bind("alt+MB1", "Set end point", [this] { _endPathPoint = CellUnderMouse(); });
}
void DebugMapFindPath::update() {
  if (!_startPathPoint || !_endPathPoint || Rooms().empty())
    return;
  PathFinder::UpdateTileGrid(FirstRoom(), _tileGridData);
  TilePoint *start = _tileGridData->GetTile(*_startPathPoint), *end = _tileGridData->GetTile(*_endPathPoint);
  if (!start || !end)
    return;
  PathFinder::Path path;
  std::unique_ptr<PathFinder> finder;
  if (_algorithm == PathAlgorithm::AStar)
    finder = std::make_unique<PathFinderAStarImpl>(*_tileGridData, *start, *end);
  else
    finder = std::make_unique<PathFinderBfsImpl>(*_tileGridData, *start, *end);
  const bool found = finder->FindPath(path);
  countFindPathIterations = finder->GetDebugInfo().countIterations;
  _marks.Begin();
  if (found)
    for (const TilePoint* tile : path)
      _marks.Add(inWorld(tile->Cell()), kWay);
  _marks.Add(inWorld(*_startPathPoint), kStart);
  _marks.Add(inWorld(*_endPathPoint), kEnd);
  _marks.End();
}

// ---- rays
void DebugAiTools::update() {
  constexpr int steps = 100;
  _points.clear();
  for (NetworkRoom* room : Rooms())
    for (const Direction direction : {Direction::Down, Direction::Left, Direction::Right, Direction::Up})
      GameAiUtils::RayCastByDirectionNonAlloc(
          CellUnderMouse(), *room, direction, _points,
          [room](Point cell) { return NetworkBullet::IsCanMoveByTile(room->TileMap()->GetTileByPoint(cell)); }, steps);
  _marks.Begin();
  for (const Point cell : _points)
    _marks.Add(inWorld(cell), kEnd);
  _marks.End();
}
void DebugAiTools::becameInactive() {
  _marks.Begin();
  _marks.End();
}

// ---- tasks
static std::string taskOf(const TankAIManager& bot) {
  const AITask* task = &bot.TaskStack();
  while (const AITask* child = task->Child())
    task = child;
  const std::string name = eng::typeName(typeid(*task));
  return name.substr(name.rfind(':') + 1);
}
void ShowBotTask::update() {
  std::string task;
  NetworkRoom::Objects here;
  if (!Rooms().empty())
    FirstRoom().OverlapPointNonAlloc(CellUnderMouse(), here);
  for (const NetworkRoomObject* object : here)
    if (const auto* bot = object->object().get<TankAIManager>())
      task = taskOf(*bot);
  label->text = task;
}

// ---- the bot at the wheel
static void LetPlayerSteer(bool yes) {  // his "no key is held" would stop the bot
  for (auto* input : eng::Engine::current().scene().allBelow<PlayerInputManager>())
    input->setEnabled(yes);
}
void DebugSwitchTankAI::created() {
  Bind("ctrl+alt+shift+M", "Switch tank AI", [this] { SwitchAI(); });
  on(eng::the<BattleDataModel>().LocalPlayer, [](const eng::Ref<NetworkTank>&) { LetPlayerSteer(true); });
}
void DebugSwitchTankAI::SwitchAI() {
  const eng::Ref<NetworkTank> tank = eng::the<BattleDataModel>().LocalPlayer();
  if (!tank)
    return;
  auto* driver = tank->get<TankAI>();
  if (driver)
    driver->remove();
  else
    tank->object().add<TankAI>().Init(*tank);
  LetPlayerSteer(driver);
}
}  // namespace Quarnel::Menu
