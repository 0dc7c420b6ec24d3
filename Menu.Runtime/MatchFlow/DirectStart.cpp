#include "Menu.Runtime/MatchFlow/DirectStart.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Engine/Base/Context.h"
#include "Engine/Scene/Describe.h"
#include "Match.Shared/ClientConnectInfo.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"

namespace Quarnel::Menu {
CLASS(EditorOnlyClientConnectionManagerPlugin, eng::Component) {}
CLASS(DebugQuickConnectToBattle, eng::Component) {}

bool IsGuest() { return !eng::the<DirectStart>().connections.empty(); }

void EditorOnlyClientConnectionManagerPlugin::created() {
  if (!IsGuest())
    return;
  const auto& direct = eng::the<DirectStart>();
  eng::the<Match::ClientConnectInfo>() = {
      .Connections = direct.connections, .PlayerId = direct.playerId, .WithoutSearch = true};
}

void DebugQuickConnectToBattle::started() {
  struct Done {
    bool yes = false;
  };
  const std::string address = Common::ExtendedPlayerPrefs::GetString("debug.quick_connect_address", "");
  const std::string playerId = Common::ExtendedPlayerPrefs::GetString("debug.quick_connect_player_id", "");
  if (address.empty() || playerId.empty() || std::exchange(eng::the<Done>().yes, true))
    return;
  MenuViewChanger::Current().OpenMatch({.Connections = std::vector<Api::Text>{address}, .PlayerId = playerId});
  eng::the<Match::ClientConnectInfo>().WithoutSearch = true;
}
}  // namespace Quarnel::Menu
