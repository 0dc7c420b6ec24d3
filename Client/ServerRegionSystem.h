// The region of the player's game servers, and all regions that there are.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class ServerRegionSystem final : public AbstractSystem, Publishes<ServerRegionSystem> {
 public:
  using Servers = std::vector<ClientGameServerInfoDto>;

  Property<Text> Region;  // of the account: a change shows once an event has brought it

  Task<> ChangeRegionAsync(Text region);
  Task<Servers> GetServerListAsync(bool forceRefresh);  // the last one, unless there is none or a new one is wanted

 private:
  void OnInit() override;
  Task<Servers> RefreshServersAsync();

  Servers _servers;
  Task<Servers> _activeRequest;  // serves all who ask meanwhile
};
}  // namespace Quarnel::Client
