// The messages of the layer itself. Engine/Net/README.md lists their bytes.
#pragma once
#include "Engine/Net/Wire.h"

namespace eng {
enum class NetMessage : std::uint16_t {
  None,  // ends a packed part
  Welcome,
  Ready,
  Spawn,
  State,
  Unspawn,
  Changes,
  Command,
  ClientCall,
  Owner,
  Ping,
  Pong,
  Packed,
  Count
};
inline void put(Writer& w, NetMessage message) { w.put(static_cast<std::uint16_t>(message)); }

struct NetPing {
  double time = 0;  // of who asks
};
struct NetPong {
  double asked = 0;     // the ping's time
  double answered = 0;  // the time of who answers
};

// Game messages have the id of their names; these two are the layer's, and a game may send and handle them as well.
template <>
inline std::uint16_t messageId<NetPing>() {
  return static_cast<std::uint16_t>(NetMessage::Ping);
}
template <>
inline std::uint16_t messageId<NetPong>() {
  return static_cast<std::uint16_t>(NetMessage::Pong);
}

// Where a spawned object appears.
struct NetPlace {
  Vec3 position;  // in the world
  float angle = 0;
  Vec2 scale{1, 1};
};
}  // namespace eng
WIRE_RECORD(eng::NetPing, "NetPing", &eng::NetPing::time)
WIRE_RECORD(eng::NetPong, "NetPong", &eng::NetPong::asked, &eng::NetPong::answered)
WIRE_RECORD(eng::Vec2, "Vector2", &eng::Vec2::x, &eng::Vec2::y)
WIRE_RECORD(eng::NetPlace, "NetPlace", &eng::NetPlace::position, &eng::NetPlace::angle, &eng::NetPlace::scale)
