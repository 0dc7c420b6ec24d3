// A host is server and client in one engine. Its client shares the server's objects, so it skips all that would copy
// them: spawns, states, changes and their end. What is left are the hooks and the calls, one step later.
#include "Engine/Net/NetCalls.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Net/NetMatch.h"
#include "Engine/Net/NetServer.h"

namespace eng {
// ---- the server's side
NetConnectionRef NetServer::connectHost() {
  host_ = std::make_shared<NetConnection>(0, "localhost");
  const NetConnectionRef host = host_;
  enter(host);
  for (NetMatch* match : matches_) {
    for (const NetObject* o : match->objects)
      match->writeSpawn(host->own_, *o);
    match->hostFrom = match->stream.size();
  }
  return host;
}
void NetServer::disconnectHost() {
  if (const NetConnectionRef host = host_)
    leave(host, ConnectionEnd::Left);
}
void NetServer::receiveFromHost(std::span<const std::uint8_t> packet) {
  if (const NetConnectionRef host = host_)
    read(host, packet);
}
void NetServer::tellHost(NetMatch& match) {
  if (host_ && match.hostFrom < match.stream.size())
    sendPacket(*host_, std::span<const std::uint8_t>(match.stream.bytes).subspan(match.hostFrom));
  match.hostFrom = match.stream.size();
}

// ---- the client's side
void NetClient::connectToHost() {
  disconnect();
  isHost_ = true;
  state_ = State::Connected;
  the<NetServer>().connectHost();
  connected();
}
void NetClient::receiveFromHost(std::span<const std::uint8_t> packet) {
  fromHost_.emplace_back(packet.begin(), packet.end());
}
void NetClient::readOnHost(NetMessage message, Reader& r) {
  const auto object = [](std::uint32_t id) { return the<NetTable>().find(id); };
  switch (message) {
    case NetMessage::Spawn:
      if (NetObject* o = object(messageIn<NetSpawn>(r).object); o && !o->startedOnClient_)
        starting_.push_back(o);
      break;
    case NetMessage::Owner:
      if (NetObject* o = object(messageIn<NetOwner>(r).object))
        refreshOwned(*o);
      break;
    case NetMessage::Unspawn: messageIn<NetUnspawn>(r); break;
    case NetMessage::State:
    case NetMessage::Changes: throw BadData("a host gets no states");
    default: readMessage(message, r);
  }
}
void NetClient::finishOnHost(NetObject& o) {
  if (!reading_)  // calls that are still on their way must end what others began
    receive();
  stop(o);
}
void NetClient::leaveHost(ConnectionEnd why) {
  if (!std::exchange(isHost_, false))
    return;         // it is leaving by itself
  removeObjects();  // now: they are the server's own, which may end them at any time
  lost(why);
}
}  // namespace eng
