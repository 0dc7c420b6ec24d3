#include "Client/ServerRegionSystem.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/UntilAnswered.h"
#include "Match.Shared/NetworkVersion.h"

namespace Quarnel::Client {
void ServerRegionSystem::OnInit() {
  on(Game::Get<GarageSystem>()->User, [this](const Shared<UserDto>& user) { Region = user ? user->Region : Text(); });
  on(Game::Get<AuthorizationSystem>()->Authorized, [this](bool authorized) {
    if (!authorized)
      _change.cancel();
  });
}
Task<> ServerRegionSystem::ChangeRegionAsync(Text region) {
  const Task<> change = UntilAnswered([region] { return SendRegionAsync(region); });
  _change = change;
  return change;
}
Task<> ServerRegionSystem::SendRegionAsync(Text region) {
  co_await Backend().Game().ProfileChangeRegionAsync(region.value_or(""));
}
Task<ServerRegionSystem::Servers> ServerRegionSystem::GetServerListAsync(bool forceRefresh) {
  if (!forceRefresh && !_servers.empty())
    co_return _servers;
  if (!_activeRequest.running())
    _activeRequest = RefreshServersAsync();
  co_return co_await _activeRequest;
}
Task<ServerRegionSystem::Servers> ServerRegionSystem::RefreshServersAsync() {
  const auto reply = co_await Backend().Common().ClientGetGameServersAsync(Match::NetworkVersion::Version);
  _servers = ItemsOf(reply->Content);
  co_return _servers;
}
}  // namespace Quarnel::Client
