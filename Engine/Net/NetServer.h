// The server's side: it owns the objects, and shows each client those of its match. `eng::the<eng::NetServer>()`
//
// Calls, spawns and unspawns go into one ordered stream per match at the moment they are made; changed fields follow
// once per tick. The stream is written once and copied to each client of the match.
#pragma once
#include <memory>
#include <unordered_map>
#include "Engine/Net/NetHandlers.h"
#include "Engine/Net/NetObject.h"
#include "Engine/Transport/Transport.h"

namespace eng {
class NetMatch;

// One client as the server sees it. To send after its end does nothing.
class NetConnection {
 public:
  NetConnection(std::uint32_t number, std::string address) : number_(number), address_(std::move(address)) {}
  std::uint32_t number() const { return number_; }  // never used again while the server runs; a host's own client has 0
  const std::string& address() const { return address_; }  // without the port
  bool connected() const { return connected_; }
  bool ready() const { return ready_; }  // it has asked for the objects
  NetObject* player() const { return player_.get(); }
  template <class M>
  void send(const M& message, int channel = 0) {
    if (connected_)
      writeMessage(channel == 0 ? ordered() : loose_, message);
  }
  void disconnect(ConnectionEnd why);

 private:
  friend class NetServer;
  friend class NetMatch;
  Writer& ordered();  // after everything that the match has said until now
  std::uint32_t number_;
  std::string address_;
  Ref<NetObject> player_;
  NetMatch* match_ = nullptr;  // whose objects it sees
  std::size_t from_ = 0;       // what it has not got of the match's stream begins there
  Writer own_, loose_;
  double lastSent_ = 0;
  double strangerUntil_ = 0;  // if nobody has given it a player by then, it has to go; 0: it may stay
  int warnings_ = 0;
  bool connected_ = true, ready_ = false;
};
using NetConnectionRef = std::shared_ptr<NetConnection>;

class NetServer {
 public:
  NetServer();
  ~NetServer();

  void start(std::shared_ptr<ServerTransport> transport);  // none: only for the host's own client
  void stop();
  bool active() const { return active_; }

  // A connection that gets no player within some seconds is ended. Objects stay when their owner goes, but lose it.
  Stream<NetConnectionRef> connected, disconnected;
  const std::vector<NetConnectionRef>& connections() const { return connections_; }
  NetConnectionRef connection(std::uint32_t number) const;
  NetHandlers<const NetConnectionRef&> handlers;
  template <class M, class F>
  void handle(F handler) {  // void(const NetConnectionRef&, const M&)
    handlers.set<M>(std::move(handler));
  }

  void spawn(SceneObject& object);  // with its place in the world as it is now
  void unspawn(SceneObject& object);
  void unspawn(NetObject& object);  // nothing if it is not spawned
  // The object that stands for the player: its match is what the connection sees, and the connection steers it. None
  // takes it away; the object stays.
  void setPlayer(const NetConnectionRef& connection, NetObject* object);

  double ticksPerSecond = 20;
  bool packs = true;  // leaves zero bytes out

  // ---- for the layer
  void sendCall(NetComponent& component, const NetCall& call, const Writer& arguments);
  void moveToMatch(NetObject& object);
  NetConnectionRef connectHost();
  void disconnectHost();
  void receiveFromHost(std::span<const std::uint8_t> packet);

 private:
  friend class NetConnection;
  void receive();
  void send();
  void read(const NetConnectionRef& from, std::span<const std::uint8_t> packet);
  void readMessage(const NetConnectionRef& from, Reader& r);
  void runCommand(const NetConnectionRef& from, Reader& r);
  void warn(NetConnection& about, const std::string& what);
  void tellOfStrangers();
  void enter(const NetConnectionRef& connection);
  void leave(const NetConnectionRef& connection, ConnectionEnd why);
  void refreshView(NetConnection& connection);
  void setOwner(NetObject& object, std::uint32_t owner);
  void tellHost(NetMatch& match);
  void writeChanges(NetMatch& match, bool lazyToo);
  void flush(NetMatch& match);
  void sendPacket(NetConnection& to, std::span<const std::uint8_t> rest);
  void transmit(NetConnection& to, int channel);  // what `packet_` holds
  NetMatch& matchOf(const Guid& id);

  std::shared_ptr<ServerTransport> transport_;
  std::vector<NetConnectionRef> connections_;
  std::vector<std::uint32_t> numbers_;                        // theirs, in order, to find them at the same places
  std::unordered_map<Guid, std::unique_ptr<NetMatch>> byId_;  // only for look-ups
  std::vector<NetMatch*> matches_;                            // in the order in which they came
  std::vector<std::pair<NetConnectionRef, ConnectionEnd>> leaving_;
  Writer packet_, packed_;
  std::uint32_t lastObject_ = 0;
  std::size_t templates_ = 0;  // that clients know as well
  NetConnectionRef host_;
  bool active_ = false;
  struct {
    int count = 0;
    std::string last;
    double nextLine = 0;  // in real time
  } strangersFaults_;     // that no line of the log has told yet
  Subscriptions subscriptions_;
};
}  // namespace eng
