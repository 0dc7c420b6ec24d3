// Rooms by the hundred on one match server: ordered, played at random to their result and closed, some one after the
// other and some side by side, while players come late, leave, return, quit, and take their tanks from one another.
#pragma once
#include "GameServer/Modes/NetworkFlagBaseObject.h"
#include "GameServer/Tanks/NetworkTankBonuses.h"
#include "Tests/GameServer/MatchWorld.h"

namespace Quarnel::GameServer {
struct ManyMatches : MatchWorld {
  static constexpr int kSideBySide = 4, kGuests = 3, kPlayers = 6;
  static constexpr double kFrame = 1 / 30.0;
  eng::Random random;
  std::string results;  // a line for each room
  std::string faults;
  int ordered = 0, closed = 0;

  explicit ManyMatches(std::uint64_t seed) : random(seed) {
    rows = openField(48, 32);
    const std::pair<Point, char> signs[] = {{{4, 4}, '1'},   {{4, 12}, '1'},  {{42, 4}, '2'},
                                            {{42, 12}, '2'}, {{8, 24}, 'a'},  {{38, 24}, 'b'},
                                            {{24, 8}, 'f'},  {{16, 27}, 'A'}, {{30, 27}, 'B'}};
    for (auto& [at, sign] : signs)
      rows[static_cast<std::size_t>(at.y)][static_cast<std::size_t>(at.x)] = sign;
    server = std::make_unique<Process>(*this, library(eng::Library::Server));
    onServer = std::make_unique<eng::Context::Scope>(server->engine);
    server->engine.clock.ticks = [] { return std::int64_t(); };  // else bots depend on the machine
    server->first<GameNetworkManager>().StartServer(memory.server());
    RoomManager& rooms = server->first<RoomManager>();
    rooms.whileAlive().on(rooms.EventRoomCompleted, [this](const RoomManager::RoomRef& room) { completed(*room); });
    rooms.whileAlive().on(rooms.EventRoomClose, [this](const CloseRoomData&) {
      ++closed;
      server->log.clear();
    });
  }
  void play(int matches) {
    while (closed < matches && faults.empty()) {
      if (ordered < matches && ordered - closed < kSideBySide)
        order();
      for (auto& [id, room] : std::vector(rooms()))
        if (room && !room->Logic().IsComplete())
          drive(*room);
      server->engine.step(kFrame);
      moveGuests();
    }
    while (!players.empty())
      leave(players.begin());
    for (int i = 0; i < 10; ++i)
      server->engine.step(kFrame);
  }
  std::size_t objectsInUse() { return server->engine.root().activeBelow<eng::Component>().size(); }

 private:
  const std::vector<std::pair<std::string, RoomManager::RoomRef>>& rooms() {
    return server->first<RoomManager>().GetRooms();
  }
  void order() {
    RoomCreateData room = request;
    room.RoomId = "room" + std::to_string(ordered++);
    room.MatchGuid = eng::Guid::fresh(random);
    room.modeType = static_cast<MatchModeType>(random.below(3));
    room.RoomTimings = RoomTimings{.delayWaitOtherUsers = static_cast<float>(random.below(3)),
                                   .invincibilityTimeBeforeGameTimer = static_cast<float>(random.below(2)),
                                   .mainGameTimer = static_cast<float>(random.below(60))};
    room.survivalTimings = {SurvivalHitRange{{0, 1e6f}, 30'000, 1}};
    room.captureFlagSettings = CaptureFlagSettings{.additionTime = 5, .flagsForWin = 1};
    room.captureBaseSettings = CaptureBaseSettings{.additionTime = 5, .baseHealth = 3, .teamRespawnCount = 2};
    room.tasks.clear();  // bonuses come
    const int teams = room.modeType == MatchModeType::Deathmatch ? 0 : 2 + random.below(2);
    for (int i = 0; i < kPlayers; ++i) {
      PlayerData& player = room.players.emplace_back();
      player.playerId = player.nickname = room.RoomId + "." + std::to_string(i);
      player.team = teams ? 1 + i % teams : 0;
      player.bot = i == 0;
    }
    server->first<RoomManagerServer>().CreateRoom(room).forget();
  }
  // Some seconds of fighting, then some of rest, in which a few get to what lies on the map; flags come to bases.
  void drive(NetworkRoom& room) {
    const auto tanks = room.TanksInMap().Tanks();
    NetworkTank* tank = random.oneOf(tanks);
    if (random.below(1000) == 0)
      room.KillPlayerAsync(tank->PlayerId(), true).forget();
    const double moment = std::fmod(server->engine.clock.time, 8);
    if (moment < 3) {
      tank->TankMoving().SetDirectionMove(static_cast<Direction>(random.below(5)));
      tank->TankShooting().Fire();
      return tank->TankBonuses().UseBonus(random.below(2));
    }
    tank->TankMoving().SetDirectionMove(Direction::None);
    if (moment > 4 || random.below(8))
      return;
    const auto carrier = std::ranges::find_if(tanks, [](auto* t) { return t->TankStatus().HasFlag(); });
    NetworkRoom::Objects goals;
    room.GetAllObjectsNonAlloc(goals);
    std::erase_if(goals, [&](NetworkRoomObject* goal) {
      return carrier == tanks.end() ? dynamic_cast<NetworkTank*>(goal) != nullptr
                                    : !dynamic_cast<NetworkFlagBaseObject*>(goal);
    });
    if (carrier != tanks.end())
      tank = *carrier;
    if (!goals.empty() && !tank->TankStatus().isDead())
      tank->TeleportAt(random.oneOf(goals)->GridPoint());
  }
  void moveGuests() {
    if (random.below(60) == 0 && players.size() == kGuests)
      leave(players.begin() + random.below(kGuests));
    if (random.below(20) == 0 && players.size() < kGuests && !rooms().empty())
      join(random.oneOf(rooms()).first + "." + std::to_string(random.below(kPlayers)));
    for (auto& player : players) {
      player->engine.step(kFrame);
      const std::string room = player->id.substr(0, player->id.find('.') + 1);
      for (auto* tank : player->engine.root().activeBelow<NetworkTank>())
        if (!tank->TankStatus().tankName().starts_with(room))
          faults += player->id + " sees " + tank->TankStatus().tankName() + "\n";
    }
  }
  void leave(std::vector<std::unique_ptr<Player>>::iterator player) {
    faults += (*player)->errors;
    players.erase(player);
  }
  void completed(NetworkRoom& room) {
    const bool alone = room.matchModeType() == MatchModeType::Deathmatch;
    const std::string id = room.roomId();
    std::string positions;
    std::map<int, int> ofTeam;
    std::set<int> taken;
    for (NetworkTank* tank : room.TanksInMap().Tanks()) {
      const int position = tank->TankStatus().position();
      positions += std::to_string(position);
      if (!tank->TankStatus().completed())
        faults += "the match is not over for " + tank->PlayerId() + "\n";
      if (position == 0)
        continue;  // a draw, or removed by order
      if (alone ? !taken.insert(position).second
                : ofTeam.try_emplace(tank->TeamId(), position).first->second != position)
        faults += fmt::format("{}: {} can't have position {}\n", id, tank->PlayerId(), position);
    }
    results += fmt::format("{} {} {}\n", id, static_cast<int>(room.matchModeType()), positions);
    if (random.below(3))  // else the server closes it by itself
      server->first<RoomManager>().CloseRoomAsync(id, "result taken").forget();
  }
};
}  // namespace Quarnel::GameServer
