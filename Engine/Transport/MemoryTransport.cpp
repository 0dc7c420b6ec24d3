/*
 * Joins a server and its clients within one process and imitates a line with delay, jitter, loss,
 * duplicates and reordering. All ends share one Wire; sending puts a letter into the receiver's
 * mailbox, due at a time of the receiver's clock. Nothing is delivered until that end's update
 * moves its clock on and takes what is due, which is also when the callbacks run. Each connection
 * attempt has a number of its own, by which letters of earlier ones are told apart and dropped.
 * Nothing is locked, so the ends must not run at the same time.
 */
#include "Engine/Transport/MemoryTransport.h"
#include <algorithm>
#include <array>
#include <optional>
#include <vector>
#include "Engine/Base/Context.h"

namespace eng {
namespace {
constexpr double kAttemptTime = 5;  // seconds that an attempt waits for a server that is not stepped
constexpr std::size_t kPacketSize = 299'880, kLooseSize = 1'176, kBulkSize = 4'000'000;  // as over reliable UDP

enum class Kind : std::uint8_t { Connect, Accept, Packet, End };

struct Mailbox;
struct Letter {
  // In seconds of the receiving mailbox's clock, not the sender's.
  double due;
  std::uint64_t order;  // equal times arrive in the order in which they were sent
  std::uint64_t attempt;
  Kind kind;
  int channel = 0;
  ConnectionEnd why{};
  std::vector<std::uint8_t> bytes{};
  std::shared_ptr<Mailbox> from{};  // with Connect
  std::string address{};
  // The standard heap keeps the greatest element in front, so comparing by later brings the
  // earliest there.
  static bool later(const Letter& a, const Letter& b) { return a.due != b.due ? a.due > b.due : a.order > b.order; }
};

// Packets that were sent to one end. Its time is that of the end's own engine at its last update.
struct Mailbox {
  double now = 0;
  std::vector<Letter> letters;  // a heap with the next one in front
  // Buffers of delivered packets, which Wire::send fills again.
  std::vector<std::vector<std::uint8_t>> spare;

  void put(Letter letter) {
    letters.push_back(std::move(letter));
    std::ranges::push_heap(letters, Letter::later);
  }
  std::optional<Letter> take() {
    if (letters.empty() || letters.front().due > now)
      return {};
    // This moves the front letter to the back of the vector, from where it can be taken out.
    std::ranges::pop_heap(letters, Letter::later);
    Letter first = std::move(letters.back());
    letters.pop_back();
    return first;
  }
  void recycle(Letter& letter) {
    if (letter.bytes.capacity())
      spare.push_back(std::move(letter.bytes));
  }
};

// One direction of one connection.
struct Direction {
  // Shared, so that a letter can still be posted when the end that owned the mailbox is gone.
  std::shared_ptr<Mailbox> to;
  std::uint64_t attempt = 0;
  std::array<double, 3> last{};  // when the latest packet of each channel arrives: nothing reliable overtakes it
};

std::size_t maxSize(int channel) {
  return channel == channel::kLoose ? kLooseSize : channel == channel::kBulk ? kBulkSize : kPacketSize;
}
}  // namespace

struct MemoryTransport::Wire {
  MemoryLine line;
  Random random;
  // Each end keeps the count of cuts it has seen and times out when this one differs.
  std::uint64_t order = 0, attempts = 0, cuts = 0;
  bool serverActive = false;
  std::shared_ptr<Mailbox> toServer = std::make_shared<Mailbox>();

  double travel() { return line.delay + line.jitter * random.fraction(); }
  void post(Direction& on, Kind kind, ConnectionEnd why = {}) {  // after everything reliable
    // With last at 4.2, 4.5 and 4.1 and an arrival at 4.3, the letter is due at 4.5, and so is
    // each channel's last from then on. At equal times the order number still puts it behind the
    // packet due at 4.5.
    const double due = std::max(on.to->now + travel(), std::ranges::max(on.last));
    on.last.fill(due);
    on.to->put({.due = due, .order = ++order, .attempt = on.attempt, .kind = kind, .why = why});
  }
  void send(Direction& on, std::span<const std::uint8_t> packet, int channel) {
    if (packet.size() > maxSize(channel))
      throw std::length_error("a packet of " + std::to_string(packet.size()) + " bytes does not fit channel " +
                              std::to_string(channel));
    int copies = 1;
    double due = on.to->now + travel();
    if (channel == channel::kLoose) {
      if (random.chance(line.loss))
        return;
      // A reordered packet is merely late by one resend, so that packets sent after it can pass.
      if (random.chance(line.reordered))
        due += line.resend;
      copies += random.chance(line.duplicates);
    } else {
      // A loss on a reliable channel costs only time: two losses with a resend of 0.2 add 0.4
      // seconds. The limit of 100 ends the loop even if every try is lost.
      for (int lost = 0; lost < 100 && random.chance(line.loss); ++lost)
        due += line.resend;
      double& last = on.last[static_cast<std::size_t>(channel)];
      // A packet that would arrive at 3.1 behind one due at 3.4 waits until 3.4 as well.
      last = due = std::max(due, last);
    }
    while (copies--) {
      std::vector<std::uint8_t> bytes;
      if (!on.to->spare.empty()) {
        bytes = std::move(on.to->spare.back());
        on.to->spare.pop_back();
      }
      bytes.assign(packet.begin(), packet.end());
      on.to->put({.due = due,
                  .order = ++order,
                  .attempt = on.attempt,
                  .kind = Kind::Packet,
                  .channel = channel,
                  .bytes = std::move(bytes)});
    }
  }
};

class MemoryTransport::Server final : public ServerTransport {
 public:
  explicit Server(std::shared_ptr<Wire> wire) : wire_(std::move(wire)) {}
  ~Server() override { stop(); }

  void start() override { wire_->serverActive = true; }
  void stop() override {
    // A second stop, such as the destructor's after an explicit one, does nothing.
    if (!std::exchange(wire_->serverActive, false))
      return;
    for (Connection& c : connections_)
      if (!c.ended)
        wire_->post(c.toClient, Kind::End, ConnectionEnd::ServerStopped);
    connections_.clear();
    // Attempts still under way are refused, so their clients need not wait for the time limit. The
    // other letters are thrown away, and a later start finds the mailbox empty.
    for (Letter& letter : std::exchange(wire_->toServer->letters, {}))
      if (letter.kind == Kind::Connect)
        refuse(letter);
  }
  bool active() const override { return wire_->serverActive; }
  std::string address() const override { return "memory://server"; }
  std::size_t maxPacketSize(int channel) const override { return maxSize(channel); }

  void send(std::uint32_t connection, std::span<const std::uint8_t> packet, int channel) override {
    if (Connection* c = find(connection); c && !c->ended)
      wire_->send(c->toClient, packet, channel);
  }
  void disconnect(std::uint32_t connection, ConnectionEnd why) override {
    if (Connection* c = find(connection); c && !c->ended) {
      wire_->post(c->toClient, Kind::End, why);
      // Only marked here: update erases the connection and reports it, so a callback may end one
      // while update walks the list.
      c->ended = ConnectionEnd::Left;
    }
  }
  std::string clientAddress(std::uint32_t connection) const override {
    auto it = std::ranges::find(connections_, connection, &Connection::number);
    return it == connections_.end() ? "" : it->address;
  }

  void update() override {
    // Keeps this object alive if a callback gives up its last owner.
    const auto self = shared_from_this();
    const auto box = wire_->toServer;
    box->now = Context::current().clock.realTime;
    // The exchange stores the new count and returns the old one, so one cut ends the connections
    // once and not at every update.
    if (std::exchange(cuts_, wire_->cuts) != wire_->cuts)
      for (Connection& c : connections_)
        c.ended = ConnectionEnd::TimedOut;
    // Asked before each letter, because a callback may have stopped the server.
    while (active()) {
      auto letter = box->take();
      if (!letter)
        break;
      take(*letter);
      box->recycle(*letter);
    }
    // An index and a copied number survive callbacks that change the vector, where an iterator or
    // reference might not. After an erase i stays, as the next connection has moved into its
    // place.
    for (std::size_t i = 0; active() && i < connections_.size();) {
      if (!connections_[i].ended) {
        ++i;
        continue;
      }
      const std::uint32_t number = connections_[i].number;
      if (const ConnectionEnd why = *connections_[i].ended; why != ConnectionEnd::Left)
        failed(number, why, nameOf(why));
      disconnected(number);
      std::erase_if(connections_, [&](const Connection& c) { return c.number == number; });
    }
  }
  void flush() override {}

 private:
  struct Connection {
    std::uint32_t number;
    std::string address;
    Direction toClient;
    std::optional<ConnectionEnd> ended{};  // waits for its callback
  };
  Connection* find(std::uint32_t number) {
    auto it = std::ranges::find(connections_, number, &Connection::number);
    return it == connections_.end() ? nullptr : &*it;
  }
  void refuse(const Letter& letter) {
    // A direction for this one reply; it repeats the client's attempt number, without which the
    // client would ignore the letter.
    Direction back{letter.from, letter.attempt};
    wire_->post(back, Kind::End, ConnectionEnd::Refused);
  }
  void take(const Letter& letter) {
    if (letter.kind == Kind::Connect) {
      const std::uint32_t number = ++lastNumber_;
      connections_.push_back({number, letter.address, {letter.from, letter.attempt}});
      // Posted before the callback, so that whatever connected sends on a reliable channel arrives
      // after the acceptance.
      wire_->post(connections_.back().toClient, Kind::Accept);
      connected(number);
      return;
    }
    auto it = std::ranges::find(connections_, letter.attempt, [](const Connection& c) { return c.toClient.attempt; });
    if (it == connections_.end() || it->ended)
      return;
    // Only noted; the second loop of update reports it once the due letters are through.
    if (letter.kind == Kind::End)
      it->ended = letter.why;
    else
      received(it->number, letter.bytes, letter.channel);
  }

  std::shared_ptr<Wire> wire_;
  std::vector<Connection> connections_;
  std::uint32_t lastNumber_ = 0;
  std::uint64_t cuts_ = 0;
};

class MemoryTransport::Client final : public ClientTransport {
 public:
  Client(std::shared_ptr<Wire> wire, std::string address) : wire_(std::move(wire)), address_(std::move(address)) {}
  ~Client() override { disconnect(); }

  void connect(const TransportAddress&) override {
    disconnect();
    // Takes back the end that disconnect has just noted, so a reconnect brings no disconnected
    // callback for the old connection.
    ended_.reset();
    // The new number makes letters still on their way to the old attempt fail the check in update.
    toServer_ = {wire_->toServer, ++wire_->attempts};
    state_ = State::Connecting;
    cuts_ = wire_->cuts;
    since_ = box_->now = Context::current().clock.realTime;
    // The refusal travels as a letter too, so the failure comes from a later update and not from
    // within connect.
    if (!wire_->serverActive) {
      Direction back{box_, toServer_.attempt};
      wire_->post(back, Kind::End, ConnectionEnd::Refused);
      return;
    }
    const double due = wire_->toServer->now + wire_->travel();
    // An End from an early disconnect can then not arrive ahead of the Connect it belongs to.
    toServer_.last.fill(due);
    wire_->toServer->put({.due = due,
                          .order = ++wire_->order,
                          .attempt = toServer_.attempt,
                          .kind = Kind::Connect,
                          .from = box_,
                          .address = address_});
  }
  bool isConnected() const override { return state_ == State::Connected; }
  std::size_t maxPacketSize(int channel) const override { return maxSize(channel); }
  void send(std::span<const std::uint8_t> packet, int channel) override {
    if (isConnected())
      wire_->send(toServer_, packet, channel);
  }
  void disconnect() override {
    if (state_ == State::None)
      return;
    wire_->post(toServer_, Kind::End, ConnectionEnd::Left);
    end(ConnectionEnd::Left);
  }

  void update() override {
    const auto self = shared_from_this();
    box_->now = Context::current().clock.realTime;
    if (state_ != State::None && cuts_ != wire_->cuts)
      end(ConnectionEnd::TimedOut);
    if (state_ == State::Connecting && box_->now > since_ + kAttemptTime) {
      // If the server is stepped after all, it finds this End behind the Connect and lets the
      // connection go.
      wire_->post(toServer_, Kind::End, ConnectionEnd::Left);
      end(ConnectionEnd::TimedOut);
    }
    while (auto letter = box_->take()) {
      // Checked for each letter, since one before it may have ended the attempt or a callback may
      // have begun another.
      if (letter->attempt == toServer_.attempt && state_ != State::None)
        take(*letter);
      box_->recycle(*letter);
    }
    // Emptied before the callbacks, so that one end is reported once; leaving by one's own wish
    // skips failed.
    if (const auto why = std::exchange(ended_, {})) {
      if (*why != ConnectionEnd::Left)
        failed(*why, nameOf(*why));
      disconnected();
    }
  }
  void flush() override {}

 private:
  enum class State { None, Connecting, Connected };
  void end(ConnectionEnd why) {
    state_ = State::None;
    ended_ = why;
  }
  void take(const Letter& letter) {
    if (letter.kind == Kind::End)
      end(letter.why);
    else if (letter.kind == Kind::Accept) {
      // The state changes first, so that the callback can already send.
      state_ = State::Connected;
      connected();
    } else if (state_ == State::Connected)  // a loose one may have overtaken the acceptance
      received(letter.bytes, letter.channel);
  }

  std::shared_ptr<Wire> wire_;
  std::string address_;
  std::shared_ptr<Mailbox> box_ = std::make_shared<Mailbox>();
  Direction toServer_;
  State state_ = State::None;
  std::optional<ConnectionEnd> ended_;  // waits for its callback
  double since_ = 0;
  std::uint64_t cuts_ = 0;
};

MemoryTransport::MemoryTransport(std::uint64_t seed) : wire_(std::make_shared<Wire>()) {
  // All ends draw from this one generator, so the order of their sends decides which packet meets
  // which chance.
  wire_->random = Random(seed);
  server_ = std::make_shared<Server>(wire_);
}
std::shared_ptr<ServerTransport> MemoryTransport::server() const { return server_; }
std::shared_ptr<ClientTransport> MemoryTransport::client(std::string address) const {
  // The client holds the wire itself and can outlive this object.
  return std::make_shared<Client>(wire_, std::move(address));
}
// A change counts for what is sent from now on; letters already posted keep their times.
MemoryLine& MemoryTransport::line() const { return wire_->line; }
// No letter announces the cut: each end notices the count at its next update.
void MemoryTransport::cut() const { ++wire_->cuts; }
}  // namespace eng
