// The match as all its views read it: who plays, which tank is one's own, the room, and what happens to the tanks.
// `eng::the<BattleDataModel>()`; it outlives the match scene, whose ClientBattleDataManager fills and empties it.
#pragma once
#include <memory>
#include <string>
#include <vector>
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::Menu {
class BattleDataModel {
 public:
  using Tank = eng::Ref<GameServer::NetworkTank>;
  using Room_ = eng::Ref<GameServer::NetworkRoom>;

  BattleDataModel();

  eng::Owned<eng::DictionaryView<std::string, Tank>, BattleDataModel> Players;  // by the player id of the tank's status
  eng::Owned<eng::PropertyView<Tank>, BattleDataModel> LocalPlayer;  // may be gone already: stays until the room ends
  Tank LivingLocalPlayer() const;                                    // none while it is dead; reactive
  eng::Owned<eng::StreamView<GameServer::TankGameEvent>, BattleDataModel> GameEvents;  // of all tanks
  eng::Property<Room_> Room;                                                           // none outside of a match
  eng::Owned<eng::PropertyView<GameServer::RoomStatus>, BattleDataModel> RoomStatus;   // WaitFirstPlayer without a room
  eng::Owned<eng::PropertyView<float>, BattleDataModel> BattleTimerSeconds;            // of the room's clock that runs

  bool HasTeam(int team) const;  // whether anybody plays in it; reactive

  bool IsFriend(const GameServer::NetworkTank& tank) const;  // whether it is of the own team; reactive
  // Leaves hide whoever they cover by more than half, except the own tank and friends. Reactive.
  bool IsSeen(const GameServer::NetworkTank& tank) const;

  // A tank takes the place of another one of the same player.
  void AddTank(GameServer::NetworkTank& tank);
  void RemoveTank(GameServer::NetworkTank& tank);  // leaves the place to whoever has taken it
  void RemoveAllTanks();
  void Reset();  // leaves the room
  void PublishEvent(const GameServer::TankGameEvent& event) { GameEvents(event); }

 private:
  struct Followed {
    Tank tank;
    std::unique_ptr<eng::Subscriptions> subscriptions;
  };
  void OnLocalPlayerChanged(const Tank& tank, bool isLocalPlayer);
  void OnRoomChanged(const Room_& room);
  std::vector<Followed> _followed;
  eng::Subscriptions _room, _ofRoom;
};
}  // namespace Quarnel::Menu
