// The regions of the game servers, each with its load and the way there in milliseconds.
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/ServerRegionSystem.h"
#include "Engine/Http/Http.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"
#include "Menu.Runtime/Shell/Frames/SettingsView.h"
#include "Menu.Runtime/Shell/Requests/StatesView.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"

namespace Quarnel::Menu {
struct ServerRegion {
  std::string name;
  // One for each server that has an address; may be empty, and then no ping is shown.
  std::vector<std::string> pingUrls;
  std::int64_t load = 0;                      // the mean of its servers, in per cent
  enum { Plain, Next, Likely } look = Plain;  // Next: a press leads on. Likely: and most players will press this one
  bool operator==(const ServerRegion&) const = default;
};

// One row of the list. It measures the way to its servers again and again while it is active.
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

// Used in two places. With "commits" a press leads on at once and the likely region stands out;
// without it the list marks the selected region. What a choice leads to is up to the listener of
// "chosen".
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
  // Filled by display() in the order in which the list shows the rows, so the index given to
  // Choose() fits.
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
  bool CloseLatest() override {
    OnBack();
    return true;
  }

 private:
  void OnBack();
  void OnServerRegionSelect(const std::string& region);
  eng::Part<ServerRegionsListView> _serverRegionsListView{this, "list"};
  eng::Part<eng::Label> _nicknameText{this, "nickname"};
};
// A pressed region is only kept in _chosen; the change itself waits for Save().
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

using Client::Game, Client::ServerRegionSystem;

CLASS(ServerRegionItemView, eng::Component) {}
CLASS(ServerRegionsListView, eng::Component) { c.field("commits", &Self::commits).operation<&Self::Choose>("Choose"); }
CLASS(ServerSelectionView, FrameViewBase) { c.operation<&Self::OnBack>("OnBack"); }
CLASS(ServerRegionOptionsView, eng::Component) {}

// ---- rules
static std::vector<ServerRegion> RegionsOf(const ServerRegionSystem::Servers& servers) {  // as their first servers come
  std::vector<ServerRegion> regions;
  // Runs parallel to regions: both grow together, so the same index means the same region.
  std::vector<int> counts;
  for (const auto& server : servers) {
    // Servers without a region are gathered under the empty name.
    const std::string name = server.Region.value_or("");
    auto at = std::ranges::find(regions, name, &ServerRegion::name);
    if (at == regions.end()) {
      at = regions.insert(regions.end(), ServerRegion{.name = name});
      counts.push_back(0);
    }
    ++counts[static_cast<std::size_t>(at - regions.begin())];
    // A sum at first, divided by the count below. Loads of 20 and 45 give 65, and 65 / 2 gives 32.
    // A server without a ping address still counts here.
    at->load += server.Load;
    if (server.PingUrl && !server.PingUrl->empty())
      at->pingUrls.push_back(*server.PingUrl);
  }
  // Each region was made for a server, so its count is at least 1.
  for (std::size_t i = 0; i < regions.size(); ++i)
    regions[i].load /= counts[i];
  return regions;
}

// ---- a region
void ServerRegionItemView::show(const ServerRegion& region) {
  constexpr const char* kLoads[] = {"Free", "Busy", "Full"};
  // Up to 32 is "Free", 33 to 65 "Busy", and from 66 on "Full". A load of 100 gives 3, which the
  // clamp brings back to 2, the last entry of kLoads.
  const auto level = std::clamp<std::int64_t>(region.load / 33, 0, 2);
  _regionText->text = region.name;
  _loadText->text = kLoads[level];
  const bool likely = region.look == ServerRegion::Likely;
  const eng::Colour quiet = eng::themed(likely ? "quiet-ink" : "quiet");
  get<eng::Button>()->look = eng::lookOf(likely ? "amber" : "region");
  _loadText->colour = _unit->colour = quiet;
  _next->colour = likely ? eng::Tint::inherited() : quiet;
  // The pictures count from 1: level 1 takes "load-2", or "load-ink-2" in the likely row.
  _load->picture = fmt::format("load-{}{}", likely ? "ink-" : "", level + 1);
  _next->object().setActive(region.look != ServerRegion::Plain);
  // The pings start again only if the addresses have changed; otherwise each new show() would put
  // "-" in place of a measured number. An inactive row just keeps the addresses, and
  // becameActive() starts with them.
  if (std::exchange(_pingUrls, region.pingUrls) != region.pingUrls && active())
    _pings = untilDestroyed(StartPingAsync());
}
void ServerRegionItemView::SetPing(int milliseconds) {
  _pingTextSwapView->SetText(milliseconds < 0 ? "-" : std::to_string(milliseconds));
  _unit->object().setActive(milliseconds >= 0);
}
void ServerRegionItemView::becameActive() { _pings = untilDestroyed(StartPingAsync()); }
// Measures a whole HTTP request, not a bare network ping: 0.084 seconds become 84. No answer
// within 5 seconds, a status of 400 or more, or an exception gives -1.
static eng::Task<int> GetPingMillisAsync(std::string url) {
  const double before = eng::Context::current().clock.realTime;
  try {
    if (const auto reply = co_await eng::within(5, eng::the<eng::Http>().send({.address = url}));
        reply && reply->status < 400)
      co_return static_cast<int>((eng::Context::current().clock.realTime - before) * 1000);
  } catch (const std::exception& problem) {
    eng::logInfo("No answer from {}: {}", url, problem.what());
  }
  co_return -1;
}
eng::Task<> ServerRegionItemView::StartPingAsync() {
  SetPing(-1);
  // A region without addresses leaves the loop at once and keeps the "-" set above.
  while (active() && !_pingUrls.empty()) {
    std::vector<eng::Task<int>> all;
    for (const std::string& url : _pingUrls)
      all.push_back(GetPingMillisAsync(url));
    // The quickest server counts for the region. With answers of 80, -1 and 45, best goes to 80,
    // stays there, and ends at 45. It remains -1 only if none answers. The number appears when the
    // whole round is done, so one silent server can hold it back.
    int best = -1;
    for (const auto& each : all)
      if (const int ping = co_await each; ping >= 0 && (best < 0 || ping < best))
        best = ping;
    SetPing(best);
    co_await eng::delay(2);
  }
}

// ---- the list
void ServerRegionsListView::created() { Load(); }
void ServerRegionsListView::Load() { _loading = untilDestroyed(LoadAsync()); }
// The state is reset first, and Here is set only after the servers have been stored, so the list
// is filled by the time it counts as loaded. A failure keeps the exception in the state and leaves
// the earlier servers in place.
eng::Task<> ServerRegionsListView::LoadAsync() {
  Client::LoadState state{Client::LoadState::Here};
  _state = Client::LoadState();
  try {
    _servers = co_await Game::Get<ServerRegionSystem>()->GetServerListAsync(false);
  } catch (const std::exception&) {
    state = {Client::LoadState::Failed, std::current_exception()};
  }
  _state = state;
}
void ServerRegionsListView::display() {
  _regions = RegionsOf(_servers());
  // The retry callback holds a Ref and tests it, since it may be called when the list is gone. The
  // code below relies on a false result when there are no regions, because it takes front().
  if (!_states->Show(_state(), _regions.empty(), [self = eng::Ref(this)] {
        if (self)
          self->Load();
      }))
    return;
  const auto at = std::ranges::find(_regions, _selected(), &ServerRegion::name);
  // The likely row is the region selected before, or the first one if that name is empty or no
  // longer in the list.
  if (commits) {
    for (ServerRegion& region : _regions)
      region.look = ServerRegion::Next;
    (at == _regions.end() ? _regions.front() : *at).look = ServerRegion::Likely;
  }
  _list->show<ServerRegionItemView>(_regions);
  // -1 marks no row: either a press leads on anyway, or the selected region is not among those
  // loaded.
  _list->selected = commits || at == _regions.end() ? -1 : static_cast<int>(at - _regions.begin());
}

// ---- after signing in
void ServerSelectionView::created() {
  on(_serverRegionsListView->chosen, [this](const std::string& region) { OnServerRegionSelect(region); });
}
void ServerSelectionView::display() {
  const auto user = Game::Get<Client::GarageSystem>()->User();
  _nicknameText->text = user ? user->Nickname.value_or("") : "";
  _serverRegionsListView->SelectRegion(Game::Get<ServerRegionSystem>()->Region().value_or(""));
}
void ServerSelectionView::OnServerRegionSelect(const std::string& region) {
  // The change is started and not waited for; the main menu opens at once.
  Game::Get<ServerRegionSystem>()->ChangeRegionAsync(region).forget();
  MenuViewChanger::Current().EnterMainMenu();
}
void ServerSelectionView::OnBack() { MenuViewChanger::Current().OpenAuthorizationView(); }

// ---- among the settings
void ServerRegionOptionsView::created() {
  on(_serverRegionsListView->chosen, [this](const std::string& region) { _chosen = region; });
}
void ServerRegionOptionsView::display() {
  // The player's unsaved choice goes first, then the region in use, then the empty name, which
  // normally marks nothing.
  _serverRegionsListView->SelectRegion(_chosen().value_or(Game::Get<ServerRegionSystem>()->Region().value_or("")));
}
void ServerRegionOptionsView::Save() {
  auto& regions = *Game::Get<ServerRegionSystem>();
  // Without a choice nothing is changed. Choosing the region already in use is skipped too, except
  // while a change is running: then the request is still sent, as that change may lead to another
  // region.
  if (_chosen() && (_chosen() != regions.Region() || regions.IsChanging()))
    regions.ChangeRegionAsync(_chosen()).forget();
}
}  // namespace Quarnel::Menu
