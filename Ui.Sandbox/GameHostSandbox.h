// Plays a match without backend and matchmaking: hosts a room of made-up players.
#pragma once
#include "GameServer/Hosting/RoomManagerServer.h"
#include "GameServer/Network/GameNetworkManager.h"
#include "Ui.Sandbox/HostSandboxPreset.h"
#include "Ui.Sandbox/SandboxOptions.h"
#include "Ui.Sandbox/Tools/DebugTool.h"

namespace Quarnel::Menu {
class GameHostSandbox : public DebugTool {
  DESCRIBED(GameHostSandbox)
 public:
  eng::Task<> CreateRoomAsync();
  void NextMatch() { _next = untilDestroyed(NextMatchAsync()); }  // closes the room and opens the next one
  void CloseRoom();
  void DisconnectClient();
  std::vector<std::string> GetMapNames() const;
  void PrevMap() { ChangeMapBy(-1); }
  void NextMap() { ChangeMapBy(1); }
  void ApplyPreset();

 protected:
  void started() override;

 private:
  eng::Task<> NextMatchAsync();
  void TeleportSelectedTank();  // to where the mouse is
  void SelectTank();            // the one under the mouse
  NetworkTank* GetSelectedTank();
  NetworkRoom* room() const;  // the first one
  void OnClientConnect();
  void ChangeMapBy(int by);
  void ApplyPlayerPresets(NetworkRoom& room);
  void ApplyBonusPresets(NetworkRoom& room);

  // Set by the scene:
  eng::Ref<RoomManagerServer> _roomManagerServer;
  eng::Ref<GameNetworkManager> _gameNetworkManager;
  eng::Ref<eng::SceneObject> _display, _serverNotice;  // the one where somebody plays, the other where nobody does
  const HostSandboxPreset* preset = nullptr;           // may be none

  std::string _selectedPlayerId;
  float _timeToJoin = 60;  // seconds for friends, who have to start the game; then less: they come back by themselves
  eng::Latest _next, _beginning;
};
}  // namespace Quarnel::Menu
