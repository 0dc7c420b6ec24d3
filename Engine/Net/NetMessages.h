// The messages of the layer itself. Each is declared once, as a record like those of a game, but has a number of its
// own instead of the hash of its name. Engine/Net/README.md lists their bytes.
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
  Packed,  // the rest of the packet
  Count
};
inline void put(Writer& w, NetMessage message) { w.put(static_cast<std::uint16_t>(message)); }

struct NetWelcome {
  std::uint32_t connection = 0;
};
struct NetReady {};
struct NetPlace {  // where a spawned object appears
  Vec3 position;   // in the world
  float angle = 0;
  Vec2 scale{1, 1};
};
struct NetSpawn {
  std::uint32_t object = 0, from = 0, owner = 0;  // `from` is the id of its template
  NetPlace place;
};
struct NetState {
  std::uint32_t object = 0;  // the state of each of its components follows
};
struct NetUnspawn {
  std::uint32_t object = 0;
};
struct NetChanges {
  std::uint32_t object = 0, components = 0;  // a bit for each component whose changes follow
};
struct NetCallHead {
  std::uint32_t object = 0;
  std::uint8_t component = 0;
  std::uint16_t call = 0;
  std::uint32_t size = 0;  // of the arguments that follow, and 1 more
};
struct NetCommand : NetCallHead {};
struct NetClientCall : NetCallHead {};
struct NetOwner {
  std::uint32_t object = 0, owner = 0;
};
struct NetPing {    // a game may send and handle pings and pongs itself
  double time = 0;  // of the side that asks
};
struct NetPong {
  double asked = 0;     // the ping's time
  double answered = 0;  // the time of the side that answers
};
}  // namespace eng

#define NET_MESSAGE(NAME, ...)                                        \
  WIRE_RECORD(eng::Net##NAME, "Net" #NAME __VA_OPT__(, ) __VA_ARGS__) \
  template <>                                                         \
  inline std::uint16_t eng::messageId<eng::Net##NAME>() {             \
    return static_cast<std::uint16_t>(eng::NetMessage::NAME);         \
  }
WIRE_RECORD(eng::Vec2, "Vector2", &eng::Vec2::x, &eng::Vec2::y)
WIRE_RECORD(eng::NetPlace, "NetPlace", &eng::NetPlace::position, &eng::NetPlace::angle, &eng::NetPlace::scale)
NET_MESSAGE(Welcome, &eng::NetWelcome::connection)
NET_MESSAGE(Ready)
NET_MESSAGE(Spawn, &eng::NetSpawn::object, &eng::NetSpawn::from, &eng::NetSpawn::owner, &eng::NetSpawn::place)
NET_MESSAGE(State, &eng::NetState::object)
NET_MESSAGE(Unspawn, &eng::NetUnspawn::object)
NET_MESSAGE(Changes, &eng::NetChanges::object, &eng::NetChanges::components)
NET_MESSAGE(Command, &eng::NetCommand::object, &eng::NetCommand::component, &eng::NetCommand::call,
            &eng::NetCommand::size)
NET_MESSAGE(ClientCall, &eng::NetClientCall::object, &eng::NetClientCall::component, &eng::NetClientCall::call,
            &eng::NetClientCall::size)
NET_MESSAGE(Owner, &eng::NetOwner::object, &eng::NetOwner::owner)
NET_MESSAGE(Ping, &eng::NetPing::time)
NET_MESSAGE(Pong, &eng::NetPong::asked, &eng::NetPong::answered)
#undef NET_MESSAGE

namespace eng {
template <class M>
void writeMessage(Writer& w, const M& message) {
  checkForWire(message);  // nothing is half written
  w.put(messageId<M>());
  Wire<M>::write(w, message);
}
template <class M>
M messageIn(Reader& r) {  // after its number
  M message{};
  Wire<M>::read(r, message);
  return message;
}
}  // namespace eng
