#include "GameServer/Hosting/RoomManagerServer.h"
#include <cstdio>
#include "Common/ClientUtils.h"
#include "Engine/Application/Resources.h"
#include "Engine/Scene/Describe.h"

bool eng::TextOf<Quarnel::GameServer::SurvivalHitRange>::read(const Reading&, std::string_view text,
                                                              Quarnel::GameServer::SurvivalHitRange& value) {
  int read = 0;
  auto& [from, to] = value.startStopHit;
  const std::string line(text);
  return std::sscanf(line.c_str(), "%f-%f %d every %d%n", &from, &to, &value.countDamage, &value.everySeconds, &read) ==
             4 &&
         read == std::ssize(line);
}

namespace Quarnel::GameServer {
CLASS(RoomManagerServer, eng::Component) {
  c.field("roomsContainer", &Self::roomsContainer).field("roomTimings", &Self::roomTimings);
  c.field("survivalPeriodTimings", &Self::survivalPeriodTimings).field("defaultRoomTasks", &Self::defaultRoomTasks);
}
ASSET(RoomTimingsScriptable) {
  c.field("delayWaitOtherUsers", &Self::delayWaitOtherUsers).field("mainGameTimer", &Self::mainGameTimer);
  c.field("invincibilityTimeBeforeGameTimer", &Self::invincibilityTimeBeforeGameTimer);
  c.field("roomTimingsEditor", &Self::roomTimingsEditor);
}
ASSET(SurvivalPeriodTimingsScriptable) { c.field("survivalTimings", &Self::survivalTimings); }

void RoomManagerServer::created() {
  const auto text = eng::the<eng::Resources>().text(defaultRoomTasks);
  if (!text)
    eng::logError("There are no default tasks of rooms at '{}': no bonuses will appear by themselves",
                  defaultRoomTasks);
  _defaultRoomTasks = std::make_unique<DefaultRoomTasks>(text.value_or("[]"));
}
eng::Task<eng::Ref<NetworkRoom>> RoomManagerServer::CreateRoom(RoomCreateData request) {
  if (!request.RoomTimings && roomTimings)
    request.RoomTimings = *roomTimings;
  if (!request.survivalTimings && survivalPeriodTimings)
    request.survivalTimings = survivalPeriodTimings->survivalTimings;
  request.tasks = Common::Concat(_defaultRoomTasks->GetDefaultTasks(), request.tasks);
  co_return &roomsContainer->CreateRoomToServer(request);
}
RoomPlayer* RoomManagerServer::GetRoomPlayer(const std::string& roomId, const std::string& playerId) const {
  const NetworkRoom* room = GetRoom(roomId);
  return room ? room->GetRoomPlayer(playerId) : nullptr;
}
eng::Task<> RoomManagerServer::KillPlayerAsync(std::string roomId, std::string playerId, bool forceQuit) {
  NetworkRoom* room = GetRoom(roomId);
  if (!room)
    throw std::runtime_error("KillPlayerAsync dont find room " + roomId);
  co_await room->KillPlayerAsync(playerId, forceQuit);
}
}  // namespace Quarnel::GameServer
