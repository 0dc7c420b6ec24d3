/*
 * Turns the backend's orders into rooms of a match server engine and reports how they ended.
 * Step() takes the waiting orders, moves the engine on, tells new results and then closes rooms
 * that the player has left. Room events reach Note(), which stores the result of the player in
 * seat 0, and Closed(), which drops the match. A match in `_open` gets at most one result, guarded
 * by `told`; one that closes without a result is reported as failed.
 */
#include "Match.Host/OrderedMatches.h"
#include <random>
#include "Engine/Application/Files.h"
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Match/NetworkRoomLogic.h"
#include "GameServer/Network/GameNetworkManager.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Match.Host/RoomOf.h"

namespace Quarnel::MatchHosting {
using namespace GameServer;
using Api::StandIn::Matches;

static std::shared_ptr<eng::Library> ServersLibrary() {
  return std::make_shared<eng::Library>(eng::besideProgram("Resources").string(), eng::Library::Server);
}
// "kcp://*:7777": clients come to the host at which they have found the backend.
static std::string ConnectionTo(const eng::ServerTransport& transport) {
  const std::string address = transport.address();
  const std::size_t host = address.find("://") + 3;
  return address.substr(0, host) + "*" + address.substr(address.rfind(':'));
}
OrderedMatches::OrderedMatches(OrderInbox& orders, Tell tell, std::shared_ptr<eng::ServerTransport> transport)
    : _orders(orders), _tell(std::move(tell)), _engine(ServersLibrary(), std::random_device()()) {
  eng::Context::Scope scope(_engine);
  _engine.log.target = [show = _engine.log.target](eng::LogLevel level, const std::string& line) {
    if (level >= eng::LogLevel::Warning)  // else each hit of a match would stand in the game's own log
      show(level, "[match server] " + line);
  };
  _engine.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>());
  _engine.changeScene("scenes/OrderedMatches.xml").forget();
  // These steps of no duration let the scene change go through, as the components looked up next
  // must exist.
  _engine.step(0);
  _engine.step(0);
  _engine.first<GameNetworkManager>()->StartServer(transport);
  _connection = ConnectionTo(*transport);
  _rooms = _engine.first<RoomManagerServer>();
  _follows.on(_rooms->Rooms().EventPlayerComplete,
              [this](const PlayerCompleteData& done) { Note(done.RoomId, done.PlayerId); });
  _follows.on(_rooms->Rooms().EventRoomClose,
              [this](const CloseRoomData& closed) { Closed(closed.roomId, closed.cause.value_or("")); });
}
OrderedMatches::~OrderedMatches() {
  eng::Context::Scope scope(_engine);
  // Closed() removes the entry before it tells anybody, so the loop ends even when telling fails.
  while (!_open.empty())
    _survive("A match's end", [this] { Closed(std::string(_open.begin()->first), "the match server has ended"); });
  _follows.clear();
}
void OrderedMatches::Step(double seconds) {
  eng::Context::Scope scope(_engine);
  for (const OrderInbox::Note& note : _orders.Take())
    _survive("An order", [&] { std::visit([this](const auto& each) { Run(each); }, note); });
  // Events during this step may replace a result several times; telling comes after it, so the
  // last one of the frame counts.
  _engine.step(seconds);
  for (auto& [id, match] : _open)
    _survive("A match's end", [&] { TellResult(id, match); });
  CloseLeftRooms();
}

// ---- what the backend wants
void OrderedMatches::Run(const MatchOrder& order) {
  try {
    Open(order);
  } catch (const std::exception& e) {
    eng::logError("The match can't be opened: {}", e.what());
    _tell(order.account, [&](Matches& world) { world.MatchFailed(order.id, e.what()); });
  }
}
void OrderedMatches::Open(const MatchOrder& order) {
  const eng::Task<eng::Ref<NetworkRoom>> made = _rooms->CreateRoom(RoomOf(order));
  // Thrown on to Run(), which reports the failure; the match doesn't enter `_open`.
  if (made.state()->failure)
    std::rethrow_exception(made.state()->failure);
  _open[order.id] = {order};
  _tell(order.account, [&](Matches& world) { world.MatchOpened(order.id, {_connection}); });
}
void OrderedMatches::Run(const OrderInbox::Leaving& leaving) {
  // Without a room the match is refused at once. Otherwise the outcome comes through the room's
  // events.
  const NetworkRoom* room = _rooms->GetRoom(leaving.id);
  if (!room)
    _tell(leaving.account, [&](Matches& world) { world.MatchFailed(leaving.id, "the match is over"); });
  else if (room->Logic().RoomStatus() == RoomStatus::WaitFirstPlayer)  // a player who has never come loses nothing
    _rooms->CloseRoomAsync(leaving.id, "nobody has come").forget();
  else
    _rooms->KillPlayerAsync(leaving.id, leaving.playerId, true).forget();
}

// ---- what becomes of the matches
void OrderedMatches::Note(const std::string& roomId, const std::string& playerId) {
  // Seats other than the first, and matches already told, are passed over. Until the telling, a
  // later event overwrites the result.
  const auto found = _open.find(roomId);
  if (found == _open.end() || found->second.told || found->second.order.seats[0].playerId != playerId)
    return;
  for (const PlayerState& player : _rooms->GetRoom(roomId)->GetPlayers())
    if (player.playerId == playerId)
      found->second.result = ResultOf(player);
}
// At the end of a frame: whoever loses a siege has a result before the last tanks explode, and another one after it.
void OrderedMatches::TellResult(const std::string& roomId, Match& match) {
  if (match.result && !std::exchange(match.told, true))
    _tell(match.order.account, [&](Matches& world) { world.MatchEnded(roomId, *match.result); });
}
void OrderedMatches::Closed(const std::string& roomId, const std::string& why) {
  // Taken out first, so a second close of the same room finds nothing and tells nothing.
  auto closed = _open.extract(roomId);
  if (!closed)
    return;
  Match& match = closed.mapped();
  TellResult(roomId, match);
  if (!match.told)
    _tell(match.order.account, [&](Matches& world) { world.MatchFailed(roomId, why); });
}
void OrderedMatches::CloseLeftRooms() {  // bots alone need not play on
  // The ids are gathered first because closing a room can remove its entry from `_open` during the
  // loop. A player who drops out before the result is told doesn't close the room.
  std::vector<std::string> left;
  for (const auto& [id, match] : _open)
    if (const RoomPlayer* player = match.told ? _rooms->GetRoomPlayer(id, match.order.seats[0].playerId) : nullptr;
        player && player->tank && !player->tank->TankStatus().playerConnected())
      left.push_back(id);
  for (const std::string& id : left)
    _rooms->CloseRoomAsync(id, "everybody has left").forget();
}
}  // namespace Quarnel::MatchHosting
