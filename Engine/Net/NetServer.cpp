#include "Engine/Net/NetServer.h"
#include <algorithm>
#include "Engine/Net/NetCalls.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Net/NetMatch.h"
#include "Engine/Scene/Engine.h"

namespace eng {
static constexpr double kStrangersTime = 5;  // seconds to say who one is

// ---- connections
// A follower that fails can't leave a connection half in or half out.
static void tell(const Stream<NetConnectionRef>& all, const NetConnectionRef& about) {
  try {
    all(about);
  } catch (...) {
    logError("a follower of connection {} has failed: {}", about->number(), textOf(std::current_exception()));
  }
}
Writer& NetConnection::ordered() {
  if (match_) {
    own_.put(std::span(match_->stream.bytes).subspan(from_));
    from_ = match_->stream.size();
  }
  return own_;
}
void NetConnection::disconnect(ConnectionEnd why) {
  auto& server = the<NetServer>();
  const auto self = server.connection(number_);
  if (self.get() != this || !connected_)
    return;
  if (match_)
    server.flush(*match_);  // it still hears how things stand, also when the match is gone in the next moment
  server.leaving_.push_back({self, why});
}

NetServer::NetServer() {
  Engine& engine = Engine::current();
  subscriptions_.on(engine.receive, [this] { receive(); });
  subscriptions_.on(engine.send, [this] { send(); });
  handle<NetPing>([](const NetConnectionRef& from, const NetPing& ping) {
    from->send(NetPong{ping.time, Context::current().clock.time}, 1);
  });
  handle<NetPong>([](const NetConnectionRef&, const NetPong&) {});
}
NetServer::~NetServer() { stop(); }

void NetServer::start(std::shared_ptr<ServerTransport> transport) {
  if (active_)
    throw std::logic_error("the server runs already");
  completeNetClasses();
  if (transport) {
    transport->connected = [this](std::uint32_t id) {
      enter(std::make_shared<NetConnection>(id, transport_->clientAddress(id)));
    };
    transport->received = [this](std::uint32_t id, std::span<const std::uint8_t> packet, int) {
      if (auto from = connection(id))
        read(from, packet);
    };
    transport->disconnected = [this](std::uint32_t id) {
      if (auto gone = connection(id))
        leave(gone, ConnectionEnd::Left);
    };
    transport->start();
  }
  transport_ = std::move(transport);
  templates_ = Engine::current().templatesRead();
  active_ = true;
}
void NetServer::stop() {
  if (!active_)
    return;
  for (auto& c : std::vector(connections_))
    leave(c, ConnectionEnd::ServerStopped);
  for (NetObject* o : the<NetTable>().all())
    if (o->onServer_)
      unspawn(*o);
  if (transport_)
    transport_->stop();
  transport_ = nullptr;
  host_ = nullptr;
  matches_.clear();
  byId_.clear();
  active_ = false;
}
NetConnectionRef NetServer::connection(std::uint32_t number) const {
  const auto it = std::ranges::lower_bound(numbers_, number);
  return it == numbers_.end() || *it != number ? nullptr
                                               : connections_[static_cast<std::size_t>(it - numbers_.begin())];
}
void NetServer::enter(const NetConnectionRef& c) {
  const auto place = std::ranges::lower_bound(numbers_, c->number()) - numbers_.begin();  // a host's own may come late
  numbers_.insert(numbers_.begin() + place, c->number());
  connections_.insert(connections_.begin() + place, c);
  if (c != host_)
    c->strangerUntil_ = Context::current().clock.realTime + kStrangersTime;
  writeMessage(c->own_, NetWelcome{c->number()});
  tell(connected, c);
}
void NetServer::leave(const NetConnectionRef& c, ConnectionEnd why) {
  if (!std::exchange(c->connected_, false))
    return;
  tell(disconnected, c);
  setPlayer(c, nullptr);
  refreshView(*c);
  std::erase(connections_, c);
  std::erase(numbers_, c->number());
  if (c == host_) {
    host_ = nullptr;
    the<NetClient>().leaveHost(why);
  } else if (transport_)
    transport_->disconnect(c->number(), why);
}
// Neither a client that goes on nor strangers who come again and again may fill the log.
void NetServer::warn(NetConnection& about, const std::string& what) {
  const std::string line = fmt::format("connection {}: {}", about.number(), what);
  if (about.strangerUntil_ > 0) {
    ++strangersFaults_.count;
    strangersFaults_.last = line;
  } else if (++about.warnings_ <= 10) {
    logWarning("{}", line);
  }
}
void NetServer::tellOfStrangers() {
  const double now = Context::current().clock.realTime;
  if (strangersFaults_.count == 0 || now < strangersFaults_.nextLine)
    return;
  logWarning("Faults of strangers: {}; the last one, {}", strangersFaults_.count, strangersFaults_.last);
  strangersFaults_ = {.count = 0, .last = {}, .nextLine = now + 60};
}

// ---- objects
NetMatch& NetServer::matchOf(const Guid& id) {
  auto& match = byId_[id];
  if (!match) {
    const std::size_t number = matches_.empty() ? 0 : matches_.back()->number + 1;
    match = std::make_unique<NetMatch>(id, number);
    match->nextTick = Context::current().clock.time + static_cast<double>(number % 8) / 8 / ticksPerSecond;
    matches_.push_back(match.get());
  }
  return *match;
}
void NetServer::spawn(SceneObject& object) {
  auto* o = object.get<NetObject>();
  if (!o)
    throw std::logic_error("'" + object.path() + "' can't be spawned: it has no NetObject");
  if (!active_)
    throw std::logic_error("'" + object.path() + "' can't be spawned: no server runs");
  if (o->netId_)
    throw std::logic_error("'" + object.path() + "' is spawned already");
  if (object.madeFrom()->number >= templates_)
    throw std::logic_error(
        fmt::format("'{}' can't be spawned: clients may not know {}, which was first read when the "
                    "server ran. A list that the scenes of both sides read must name it",
                    object.path(), object.madeFrom()->name));
  checkForWire(placeOf(object));
  o->netId_ = ++lastObject_;
  o->onServer_ = true;
  o->owner_ = NetObject::kNoOwner;
  the<NetTable>().add(*o);
  matchOf(o->matchId_).enter(*o);
  for (NetComponent* c : o->components_)
    c->startedOnServer();
}
void NetServer::unspawn(SceneObject& object) {
  if (auto* o = object.get<NetObject>())
    unspawn(*o);
}
void NetServer::unspawn(NetObject& o) {
  if (!o.onServer_)
    return;
  NetMatch& match = *o.match_;
  if (host_) {
    tellHost(match);  // of the calls that are still on their way
    the<NetClient>().finishOnHost(o);
  }
  match.leave(o);
  for (NetComponent* c : o.components_) {
    c->stoppedOnServer();
    c->forgetChanges();
    c->resetCollections();
  }
  const std::uint32_t owner = std::exchange(o.owner_, NetObject::kNoOwner);
  the<NetTable>().remove(o.netId_);
  o.netId_ = o.changedComponents_ = 0;
  o.onServer_ = false;
  if (auto player = connection(owner); player && player->player_ == &o) {
    player->player_ = nullptr;
    refreshView(*player);
  }
}
void NetServer::moveToMatch(NetObject& o) {
  o.match_->leave(o);
  matchOf(o.matchId_).enter(o);
  if (auto player = connection(o.owner_))
    refreshView(*player);
}
void NetServer::setOwner(NetObject& o, std::uint32_t owner) {
  if (std::exchange(o.owner_, owner) == owner || !o.match_)
    return;
  writeMessage(o.match_->stream, NetOwner{o.netId_, owner});
}
void NetServer::setPlayer(const NetConnectionRef& c, NetObject* object) {
  if (c->player_.get() == object)
    return;
  if (object)
    if (auto before = connection(object->owner_)) {
      before->player_ = nullptr;
      refreshView(*before);
    }
  if (NetObject* old = c->player_.get())
    setOwner(*old, NetObject::kNoOwner);
  c->player_ = object;
  if (object)
    setOwner(*object, c->number());
  if (object && std::exchange(c->strangerUntil_, 0) > 0)
    transport_->admit(c->number());
  refreshView(*c);
}
void NetServer::refreshView(NetConnection& c) {
  NetObject* player = c.player_.get();
  NetMatch* wanted = c.connected_ && c.ready_ && player && !player->matchId().empty() ? player->match_ : nullptr;
  if (&c == host_.get() || c.match_ == wanted)
    return;
  if (c.match_)
    c.match_->hide(c);
  c.match_ = wanted;
  if (wanted) {
    writeChanges(*wanted, true);  // else the newcomer would hear them after a state that has them already
    wanted->show(c);
  }
}

// ---- what arrives
void NetServer::receive() {
  if (transport_)
    transport_->update();
  for (auto& [c, why] : std::exchange(leaving_, {}))
    leave(c, why);
}
void NetServer::read(const NetConnectionRef& from, std::span<const std::uint8_t> packet) {
  try {
    Reader r(packet);
    r.get<double>();  // the client's time
    while (r.left() && from->connected_)
      readMessage(from, r);
  } catch (const BadData& e) {
    warn(*from, e.what());
    leave(from, ConnectionEnd::UnreadableData);
  }
}
void NetServer::readMessage(const NetConnectionRef& from, Reader& r) {
  const auto id = r.get<std::uint16_t>();
  switch (static_cast<NetMessage>(id)) {
    case NetMessage::Ready: from->ready_ = true; return refreshView(*from);
    case NetMessage::Command: return runCommand(from, r);
    default: break;
  }
  try {
    handlers.run(id, from, r);
  } catch (const BadData&) {
    throw;
  } catch (...) {
    logError("a message from connection {}: {}", from->number(), textOf(std::current_exception()));
  }
}
void NetServer::runCommand(const NetConnectionRef& from, Reader& r) {
  ReceivedCall got(r);
  const NetCall* call = got.call;
  if (!got.object)
    return;  // it has gone, and the client will hear of that
  if (!from->ready_ || !call || !call->command || got.object->owner_ != from->number())
    return warn(*from, fmt::format("a command {} on object {} that it may not give", got.head.call, got.head.object));
  try {
    call->run(*got.component, got.arguments);
  } catch (const BadData&) {
    throw;
  } catch (...) {
    logError("{}.{} on '{}': {}", got.component->type().name, call->name, got.component->object().path(),
             textOf(std::current_exception()));
  }
}

// ---- what leaves
void NetServer::sendCall(NetComponent& component, const NetCall& call, const Writer& arguments) {
  if (!active_)
    return logError("RPC {} called on client.", call.name);
  if (!component.isServer())
    return;  // nobody sees it
  writeCall<NetClientCall>(component.net()->match_->stream, component, call, arguments);
}
void NetServer::sendPacket(NetConnection& to, std::span<const std::uint8_t> rest) {
  const Clock& clock = Context::current().clock;
  packet_.clear();
  packet_.put(clock.time);
  packet_.put(to.own_.bytes);
  packet_.put(rest);
  to.own_.clear();
  to.lastSent_ = clock.realTime;
  transmit(to, 0);
}
// An answer may be as long as the question wanted it. One that doesn't fit is lost, and costs nobody else anything.
void NetServer::transmit(NetConnection& to, int channel) {
  if (to.number() == 0)
    return the<NetClient>().receiveFromHost(packet_.bytes);
  try {
    transport_->send(to.number(), packet_.bytes, channel);
  } catch (const std::length_error& e) {
    warn(to, e.what());
    if (channel == 0)  // what follows would make no sense to it
      leaving_.push_back({connection(to.number()), ConnectionEnd::TooMuchData});
  }
}
void NetServer::writeChanges(NetMatch& match, bool lazyToo) {
  tellHost(match);
  match.writeChanges(lazyToo);
  match.hostFrom = match.stream.size();  // a host shares the objects, and needs no changes
}
void NetServer::flush(NetMatch& match) {
  const double now = Context::current().clock.time;
  const bool lazyToo = now >= match.nextLazy;
  if (lazyToo)
    match.nextLazy = now + 1;
  writeChanges(match, lazyToo);
  const std::span<const std::uint8_t> stream = match.stream.bytes;
  packed_.clear();
  if (packs && stream.size() > 16 && !match.watchers.empty()) {
    put(packed_, NetMessage::Packed);
    pack(packed_, stream);
  }
  for (NetConnection* c : match.watchers) {
    const bool whole = c->from_ == 0 && !packed_.empty();
    if (!c->own_.empty() || c->from_ < stream.size())
      sendPacket(*c, whole ? std::span<const std::uint8_t>(packed_.bytes) : stream.subspan(c->from_));
    c->from_ = 0;
  }
  match.hostFrom = 0;
  match.stream.clear();
}
void NetServer::send() {
  const Clock& clock = Context::current().clock;
  for (NetMatch* match : matches_)
    if (clock.time >= match->nextTick) {
      match->nextTick = std::max(match->nextTick + 1 / ticksPerSecond, clock.time);
      flush(*match);
    }
  std::erase_if(matches_, [&](NetMatch* match) {
    if (!match->empty())
      return false;
    byId_.erase(Guid(match->id));
    return true;
  });
  for (auto& c : connections_) {
    if (c->strangerUntil_ > 0 && clock.realTime > c->strangerUntil_)
      leaving_.push_back({c, ConnectionEnd::Refused});
    if ((!c->match_ && !c->own_.empty()) || (c != host_ && clock.realTime - c->lastSent_ >= 0.5))
      sendPacket(*c, {});  // an empty one tells the time, and that the line stands
    if (c->loose_.empty())
      continue;
    packet_.clear();
    packet_.put(clock.time);
    packet_.put(c->loose_.bytes);
    c->loose_.clear();
    transmit(*c, 1);
  }
  tellOfStrangers();
  if (transport_)
    transport_->flush();
}
}  // namespace eng
