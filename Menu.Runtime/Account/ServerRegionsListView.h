// The regions of the game servers, each with its load and the way there in milliseconds.
#pragma once
#include "Client/ServerRegionSystem.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"

namespace Quarnel::Menu {
struct ServerRegion {
  std::string name;
  std::vector<std::string> pingUrls;
  int load = 0;                               // the mean of its servers, in per cent
  enum { Plain, Next, Likely } look = Plain;  // Next: a press leads on. Likely: and most players will press this one
  bool operator==(const ServerRegion&) const = default;
};
std::vector<ServerRegion> RegionsOf(
    const Client::ServerRegionSystem::Servers& servers);  // in order of their first server
int LoadLevel(int load, int levels);

class ServerRegionItemView : public eng::Component {
  DESCRIBED(ServerRegionItemView)
 public:
  void show(const ServerRegion& region);

 protected:
  void becameActive() override;

 private:
  eng::Task<> StartPingAsync();
  std::vector<std::string> _pingUrls;
  eng::Latest _pings;
  void SetPing(int milliseconds);  // -1: no answer
  eng::Part<eng::Label> _regionText{this, "name"}, _loadText{this, "load-name"}, _unit{this, "unit"};
  eng::Part<TextSwapView> _pingTextSwapView{this, "ping"};
  eng::Part<eng::Image> _load{this, "load"}, _next{this, "next"};
};

class ServerRegionsListView : public eng::Component {
  DESCRIBED(ServerRegionsListView)
 public:
  eng::Event<std::string> chosen;
  void SelectRegion(const std::string& region) { _selected = region; }

 protected:
  void created() override;
  void display() override;

 private:
  void Choose(int index) { chosen(_regions[static_cast<std::size_t>(index)].name); }
  bool commits = false;  // set by the template: the first choice leads on, so the list shows none as chosen
  std::vector<ServerRegion> _regions;
  eng::Property<std::string> _selected;
  eng::Latest _loading;
  eng::Property<Client::LoadState> _state;
  eng::Property<Client::ServerRegionSystem::Servers> _servers;
  void Load();
  eng::Task<> LoadAsync();
  eng::Part<StatesView> _states{this, "states"};
  eng::Part<eng::ItemList> _list{this, "regions"};
};

class ServerSelectionView : public FrameViewBase {  // after signing in: the first choice leads to the main menu
  DESCRIBED(ServerSelectionView)
 protected:
  void created() override;
  void display() override;

 private:
  void OnBack();
  void OnServerRegionSelect(const std::string& region);
  eng::Part<ServerRegionsListView> _serverRegionsListView{this, "list"};
  eng::Part<eng::Label> _nicknameText{this, "nickname"};
};
class ServerRegionOptionsView : public eng::Component, public IOptionsController {  // among the settings
  DESCRIBED(ServerRegionOptionsView)
 protected:
  void created() override;
  void display() override;

 private:
  void Save() override;
  void Cancel() override {}
  eng::Property<Api::Text> _chosen;  // none: the player has chosen nothing
  eng::Part<ServerRegionsListView> _serverRegionsListView{this, "list"};
};
}  // namespace Quarnel::Menu
