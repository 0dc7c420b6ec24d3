// Plays the matches that a backend orders, each in a room of its own, with the match server's engine. Made, stepped and
// ended on one thread.
#pragma once
#include <map>
#include "Engine/Scene/Engine.h"
#include "Engine/Transport/Transport.h"
#include "GameServer/Hosting/RoomManagerServer.h"
#include "Match.Host/OrderInbox.h"

namespace Quarnel::MatchHosting {
class OrderedMatches {
 public:
  // Calls the account's world, while no request does.
  using Tell = std::function<void(const std::string& account, const std::function<void(Api::StandIn::Matches&)>& call)>;
  OrderedMatches(OrderInbox& orders, Tell tell, std::shared_ptr<eng::ServerTransport> transport);
  ~OrderedMatches();

  void Step(double seconds);
  bool IsIdle() const { return _open.empty(); }
  eng::Engine& Engine() { return _engine; }

 private:
  using MatchOrder = Api::StandIn::MatchOrder;
  struct Match {
    MatchOrder order;
    std::optional<Api::MatchPlayerResult> result = {};  // of the player, once there is one
    bool told = false;
  };
  void Run(const MatchOrder& order);
  void Run(const OrderInbox::Leaving& leaving);
  void Open(const MatchOrder& order);
  void Note(const std::string& roomId, const std::string& playerId);
  void TellResult(const std::string& roomId, Match& match);
  void Closed(const std::string& roomId, const std::string& why);
  void CloseLeftRooms();

  OrderInbox& _orders;
  Api::StandIn::Survivor _survive;
  const Tell _tell;
  eng::Engine _engine;
  GameServer::RoomManagerServer* _rooms = nullptr;
  std::string _connection;
  std::map<std::string, Match> _open;  // by the rooms' ids
  eng::Subscriptions _follows;
};
}  // namespace Quarnel::MatchHosting
