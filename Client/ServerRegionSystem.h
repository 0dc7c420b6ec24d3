// The region of the player's game servers, and all regions that there are.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class ServerRegionSystem final : public AbstractSystem, Publishes<ServerRegionSystem> {
 public:
  using Servers = std::vector<ClientGameServerInfoDto>;

  Property<Text> Region;  // of the account: a change shows once an event has brought it

  // Asks until the backend answers, unless the player chooses another one or signs out before.
  Task<> ChangeRegionAsync(Text region);
  bool IsChanging() const { return _change.running(); }
  Task<Servers> GetServerListAsync(bool forceRefresh);  // the last one, unless there is none or a new one is wanted

 private:
  void OnInit() override;
  static Task<> SendRegionAsync(Text region);
  Task<Servers> RefreshServersAsync();

  eng::Latest _change;
  Servers _servers;
  Task<Servers> _activeRequest;  // serves all who ask meanwhile
};
}  // namespace Quarnel::Client
