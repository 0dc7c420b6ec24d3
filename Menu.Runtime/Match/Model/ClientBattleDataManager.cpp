#include "Menu.Runtime/Match/Model/ClientBattleDataManager.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Network/NetworkClientManager.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"

namespace Quarnel::Menu {
using GameServer::NetworkClientManager;
using GameServer::NetworkRoom;
using GameServer::NetworkTank;

CLASS(ClientBattleDataManager, eng::Component) {}

void ClientBattleDataManager::created() {
  using Change = NetworkClientManager::Collection::Change;
  auto& model = eng::the<BattleDataModel>();
  auto& started = eng::the<NetworkClientManager>();
  on(started.GetCollection<NetworkRoom>(), [&model](const Change& change) {
    if (change.did == eng::Did::Add)
      model.Room = static_cast<NetworkRoom*>(change.value.get());
    if (change.did != eng::Did::Remove)
      return;
    model.Room = nullptr;
    model.Reset();
  });
  on(started.GetCollection<NetworkTank>(), [&model](const Change& change) {
    if (change.did == eng::Did::Add)
      model.AddTank(static_cast<NetworkTank&>(*change.value));
    if (change.did == eng::Did::Remove)
      model.RemoveTank(static_cast<NetworkTank&>(*change.before));
  });
}

void ClientBattleDataManager::destroyed() { eng::the<BattleDataModel>().Reset(); }
}  // namespace Quarnel::Menu
