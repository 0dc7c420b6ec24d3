/*
 * Keeps a list of slots that outlives each update of the matchmaking state, so that players don't
 * jump about as others come and go. On every display the state's group is turned into keyed
 * players, TakePlaces merges them into the slots, LayoutOf picks a grid for their number, and one
 * view shows each slot. Apart from that, a loop rewrites the elapsed time once a second.
 * Cancelling goes to the matchmaking system before the window closes.
 */
#include "Menu.Runtime/Matchmaking/Search/SearchModalWindowView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(SearchPlayerView, eng::Component) {}
CLASS(SearchModalWindowView, ModalWindow) {
  c.field("_place", &Self::_place).field("_room", &Self::_room);
  c.field("_for3Players", &Self::_for3Players).field("_for6Players", &Self::_for6Players);
  c.operation<&Self::CancelSearch>("CancelSearch");
}

static constexpr int kUsualPlaces = 6, kMostPlaces = 100;

void SearchPlayerView::show(const SearchPlace& place) {
  const bool taken = !place.key.empty();
  _own->setActive(place.own);
  _free->setActive(!place.own);
  eng::Group::of(*_free).alpha = taken ? 1 : 0.6f;
  _coming = eng::tween(&eng::Group::of(*_player), &eng::Group::alpha, taken ? 1 : 0, 0.3).inRealTime();
  if (!taken)  // what stood here goes softly
    return;
  _widthOfNickname->widest = eng::Layout::of(object()).size().x - 24;
  _widthOfNickname->text = place.nickname;
  _nickname->SetText(place.nickname);
  _tankImage->Show(place.picture);
}

PlacesLayout LayoutOf(int places, const PlaceSizes& sizes) {
  const auto& [room, few, more] = sizes;
  if (places <= 6)
    return {3, few + (more - few) * (static_cast<float>(std::clamp(places - 3, 0, 3)) / 3), {16, 16}};
  PlacesLayout dense{.columns = 3, .gap = {8, 8}};
  int rows = 0;
  do {  // more of them beside each other, and thus smaller
    rows = (places + ++dense.columns - 1) / dense.columns;
    // One gap is added to the room because there is one gap fewer than columns. With a room 792
    // wide, 5 columns and a gap of 8, a cell is 800 / 5 - 8 = 152 wide, and 5 * 152 + 4 * 8 is 792
    // again.
    dense.cell.x = (room.x + dense.gap.x) / static_cast<float>(dense.columns) - dense.gap.x;
    dense.cell.y = dense.cell.x * 0.9f;
  } while (static_cast<float>(rows) * (dense.cell.y + dense.gap.y) - dense.gap.y > room.y);
  return dense;
}

// Works in two passes: the first frees the places of those who left and refreshes those who
// stayed, the second seats the rest. With A, B and a free place, and B and C now present, A's
// place is freed, B stays second and C becomes first.
void TakePlaces(std::vector<SearchPlace>& places, std::vector<SearchPlace> players) {
  for (SearchPlace& place : places) {
    const auto still = std::ranges::find(players, place.key, &SearchPlace::key);
    if (place.key.empty())
      continue;
    if (still == players.end()) {
      place = {};
      continue;
    }
    place = *still;
    // Whoever is seated leaves the list, so that the second pass doesn't seat them twice.
    players.erase(still);
  }
  // If no place is free, the player is left out.
  for (SearchPlace& player : players)
    if (const auto free = std::ranges::find(places, "", &SearchPlace::key); free != places.end())
      *free = std::move(player);
}

void SearchModalWindowView::becameActive() { run(CountAsync()); }
eng::Task<> SearchModalWindowView::CountAsync() {
  for (;;) {
    ShowSeconds();
    co_await eng::delay(1);
  }
}
void SearchModalWindowView::ShowSeconds() {
  const auto state = Game::Get<Client::MatchmakingSystem>()->State();
  if (!state)
    return;
  // Adds the duration given by the state to the whole seconds since it was created: 12 given and
  // 3.7 seconds gone show 15.
  const auto before = state->Search ? state->Search->DurationSeconds.value_or(0) : 0;
  const auto since = std::chrono::duration_cast<std::chrono::seconds>(eng::now() - state->CreatedAt).count();
  _timer->text = std::to_string(std::max<long>(0, before + since));  // the clock may be set back
}
static std::vector<SearchPlace> PlayersOf(const eng::Shared<Api::MatchmakingStateDto>& state) {
  const auto user = Game::Get<Client::GarageSystem>()->User();
  std::vector<SearchPlace> players;
  if (state->Search && state->Search->GroupPreview)
    for (const auto& player : Api::Present(state->Search->GroupPreview->Players)) {
      const std::string name = player.Nickname.value_or("");
      // Counts the earlier players of the same name, which makes the keys differ: two called Ann
      // become "0 Ann" and "1 Ann". A player without a nickname gets "0 ", which isn't empty, so
      // the place still counts as taken. Only the first of a name can be the user's own.
      const auto same = std::ranges::count(players, name, &SearchPlace::nickname);  // names need not differ
      players.push_back({.key = fmt::format("{} {}", same, name),
                         .nickname = name,
                         .picture = player.ImageUrl.value_or(""),
                         .own = user && same == 0 && user->Nickname == name});
    }
  return players;
}
void SearchModalWindowView::display() {
  const auto state = Game::Get<Client::MatchmakingSystem>()->State();
  if (!state)
    return;
  // The comparison gives the index: 0 while searching, 1 while preparing. In other states the
  // title stays as it was.
  if (Client::MatchmakingSystem::IsSearching(*state))
    _title->SetActiveIndex(state->State == Api::MatchSearchState::PrepareGame);
  std::vector<SearchPlace> players = PlayersOf(state);
  const int places = state->Search ? state->Search->RoomSize.value_or(kUsualPlaces) : kUsualPlaces;
  // A negative size would become a huge one when cast, so it is clamped first. Slots that remain
  // keep their players.
  _slots.resize(static_cast<std::size_t>(std::clamp(places, 0, kMostPlaces)));
  // Must come before TakePlaces, which is given the list by move.
  _playersCount->text =
      fmt::format(fmt::runtime(LocalizationManager::Translate("search_players", "{NUM_PLAYERS}/{MAX_PLAYERS}")),
                  fmt::arg("NUM_PLAYERS", players.size()), fmt::arg("MAX_PLAYERS", _slots.size()));
  TakePlaces(_slots, std::move(players));
  const PlacesLayout layout = LayoutOf(static_cast<int>(_slots.size()), {_room, _for3Players, _for6Players});
  // With fewer places than columns, two for instance, the grid has no more columns than places.
  _playersRoot->columns = std::min(layout.columns, static_cast<int>(_slots.size()));
  _playersRoot->cell = layout.cell;
  _playersRoot->gap = layout.gap;
  SetActiveComponentsCount(_views, *_place, _playersRoot->object(), _slots.size(), [](const auto&) {});
  for (std::size_t i = 0; i < _slots.size(); ++i)
    _views[i]->show(_slots[i]);
}
void SearchModalWindowView::CancelSearch() {
  // Comes before closing, since MatchmakingViewManager opens the window again for as long as a
  // search is wanted.
  Game::Get<Client::MatchmakingSystem>()->CancelSearch();
  Close();
}
}  // namespace Quarnel::Menu
