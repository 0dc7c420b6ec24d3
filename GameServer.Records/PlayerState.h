// The results of a room's players, and the events by which a room tells of them.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Quarnel::GameServer {
struct PlayerState {
  std::string playerId;
  bool completed = false;  // the match is over for this player
  bool destroyed = false;
  bool forceQuit = false;
  std::int32_t position = 0;  // 1 for the winner, 0 for none or a draw
  std::int32_t damageProduced = 0;
  std::int32_t kills = 0;
  std::int32_t deaths = 0;
  std::int32_t killingSupport = 0;
  std::int32_t collectedBonuses = 0;
  std::int32_t damageReceived = 0;
  bool doubleExp = false;
  std::int32_t shotCount = 0;
  std::string ToString() const;
};
struct RoomState {
  std::string roomId;
  bool completed = false;
  std::vector<PlayerState> players;
};
struct PlayerCompleteData {
  std::string RoomId, PlayerId;
};
struct CloseRoomData {
  std::string roomId;
  std::optional<std::string> cause;
};

// Latencies of one player from one address.
class ConnectionInfo {
 public:
  explicit ConnectionInfo(std::string address) : Address(std::move(address)) {}
  void AddRtt(std::int32_t rttMillis) {
    _sum += rttMillis / 2;
    ++_count;
  }
  std::int32_t PingAvr() const { return _count ? static_cast<std::int32_t>(_sum / _count) : 0; }  // one way
  const std::string Address;

 private:
  std::int64_t _sum = 0;
  std::int32_t _count = 0;
};
}  // namespace Quarnel::GameServer
