#include "Match.Host/OrderedMatches.h"
#include <random>
#include "GameServer.Map.Tmx/MapInstanceService.h"
#include "GameServer/Match/NetworkRoomLogic.h"
#include "GameServer/Network/GameNetworkManager.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Match.Host/RoomOf.h"

namespace Quarnel::MatchHosting {
using namespace GameServer;
using Api::StandIn::Matches;

static std::shared_ptr<eng::Library> ServersLibrary() {
  const auto folder = std::filesystem::read_symlink("/proc/self/exe").replace_filename("Resources");
  return std::make_shared<eng::Library>(folder.string(), eng::Library::Server);
}
// "kcp://*:7777": clients come to the host at which they have found the backend.
static std::string ConnectionTo(const eng::ServerTransport& transport) {
  const std::string address = transport.address();
  const std::size_t host = address.find("://") + 3;
  return address.substr(0, host) + "*" + address.substr(std::min(address.find(':', host), address.size()));
}
OrderedMatches::OrderedMatches(OrderInbox& orders, Tell tell, std::shared_ptr<eng::ServerTransport> transport)
    : orders_(orders), tell_(std::move(tell)), engine_(ServersLibrary(), std::random_device()()) {
  eng::Context::Scope scope(engine_);
  engine_.log.target = [](eng::LogLevel level, const std::string& line) {
    if (level != eng::LogLevel::Info)  // else each hit of a match would stand in the game's own log
      fmt::print(stderr, "[match server] {}\n", line);
  };
  engine_.provide<IMapInstanceService>(std::make_unique<MapInstanceServiceObject>());
  engine_.changeScene("scenes/OrderedMatches.xml").forget();
  engine_.step(0);
  engine_.step(0);
  engine_.first<GameNetworkManager>()->StartServer(transport);
  connection_ = ConnectionTo(*transport);
  rooms_ = engine_.first<RoomManagerServer>();
  follows_.on(rooms_->Rooms().EventPlayerComplete,
              [this](const PlayerCompleteData& done) { Report(done.RoomId, done.PlayerId); });
  follows_.on(rooms_->Rooms().EventRoomClose,
              [this](const CloseRoomData& closed) { Closed(closed.roomId, closed.cause.value_or("")); });
}
OrderedMatches::~OrderedMatches() {
  eng::Context::Scope scope(engine_);
  while (!open_.empty())
    Closed(std::string(open_.begin()->first), "the match server has ended");
  follows_.clear();
}
void OrderedMatches::Step(double seconds) {
  eng::Context::Scope scope(engine_);
  for (const OrderInbox::Note& note : orders_.Take())
    std::visit([this](const auto& each) { Run(each); }, note);
  engine_.step(seconds);
  CloseLeftRooms();
}

// ---- what the backend wants
void OrderedMatches::Run(const MatchOrder& order) {
  try {
    Open(order);
  } catch (const std::exception& e) {
    eng::logError("The match can't be opened: {}", e.what());
    tell_(order.account, [&](Matches& world) { world.MatchFailed(order.id, e.what()); });
  }
}
void OrderedMatches::Open(const MatchOrder& order) {
  const eng::Task<eng::Ref<NetworkRoom>> made = rooms_->CreateRoom(RoomOf(order));
  if (made.state()->failure)
    std::rethrow_exception(made.state()->failure);
  open_[order.id] = {order};
  tell_(order.account, [&](Matches& world) { world.MatchOpened(order.id, {connection_}); });
}
void OrderedMatches::Run(const OrderInbox::Leaving& leaving) {
  const NetworkRoom* room = rooms_->GetRoom(leaving.id);
  if (!room)
    tell_(leaving.account, [&](Matches& world) { world.MatchFailed(leaving.id, "the match is over"); });
  else if (room->Logic().RoomStatus() == RoomStatus::WaitFirstPlayer)  // who has never come loses nothing
    rooms_->CloseRoomAsync(leaving.id, "nobody has come").forget();
  else
    rooms_->KillPlayerAsync(leaving.id, leaving.playerId, true).forget();
}

// ---- what becomes of the matches
void OrderedMatches::Report(const std::string& roomId, const std::string& playerId) {
  const auto found = open_.find(roomId);
  if (found == open_.end() || found->second.hasResult || found->second.order.seats[0].playerId != playerId)
    return;
  found->second.hasResult = true;
  for (const PlayerState& player : rooms_->GetRoom(roomId)->GetPlayers())
    if (player.playerId == playerId)
      tell_(found->second.order.account, [&](Matches& world) { world.MatchEnded(roomId, ResultOf(player)); });
}
void OrderedMatches::Closed(const std::string& roomId, const std::string& why) {
  const auto match = open_.extract(roomId);
  if (match && !match.mapped().hasResult)
    tell_(match.mapped().order.account, [&](Matches& world) { world.MatchFailed(roomId, why); });
}
void OrderedMatches::CloseLeftRooms() {  // bots alone need not play on
  std::vector<std::string> left;
  for (const auto& [id, match] : open_)
    if (const RoomPlayer* player = match.hasResult ? rooms_->GetRoomPlayer(id, match.order.seats[0].playerId) : nullptr;
        player && player->tank && !player->tank->TankStatus().playerConnected())
      left.push_back(id);
  for (const std::string& id : left)
    rooms_->CloseRoomAsync(id, "everybody has left").forget();
}
}  // namespace Quarnel::MatchHosting
