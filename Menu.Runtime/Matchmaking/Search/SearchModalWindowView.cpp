#include "Menu.Runtime/Matchmaking/Search/SearchModalWindowView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/MatchmakingSystem.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Menu {
using Api::MatchSearchState, Client::Game;

CLASS(SearchPlayerView, eng::Component) {}
CLASS(SearchModalWindowView, ModalWindow) { c.operation<&Self::CancelSearch>("CancelSearch"); }

static constexpr int kUsualPlaces = 6, kMostPlaces = 100;

void SearchPlayerView::show(const SearchPlace& place) {
  const bool taken = !place.key.empty();
  _player->setActive(taken);
  _own->setActive(place.own);
  _free->setActive(!place.own);
  _nickname->text = place.nickname;
  _tankImage->Show(place.picture);
}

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
    players.erase(still);
  }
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
  const auto before = state->Search ? state->Search->DurationSeconds.value_or(0) : 0;
  const auto since = std::chrono::duration_cast<std::chrono::seconds>(eng::now() - state->CreatedAt).count();
  _timer->text = std::to_string(before + since);
}
void SearchModalWindowView::display() {
  const auto state = Game::Get<Client::MatchmakingSystem>()->State();
  if (!state)
    return;
  const bool prepares = state->State == MatchSearchState::PrepareGame;
  _title->text = prepares ? "Preparing the battle" : "Searching for players";
  _title->colour = eng::themed(prepares ? "mint" : "text");

  const auto user = Game::Get<Client::GarageSystem>()->User();
  std::vector<SearchPlace> players;
  if (state->Search && state->Search->GroupPreview)
    for (const auto& player : Api::Present(state->Search->GroupPreview->Players)) {
      const std::string name = player.Nickname.value_or("");
      const auto same = std::ranges::count(players, name, &SearchPlace::nickname);  // names need not differ
      players.push_back({.key = fmt::format("{} {}", same, name),
                         .nickname = name,
                         .picture = player.ImageUrl.value_or(""),
                         .own = user && same == 0 && user->Nickname == name});
    }
  const int places = state->Search ? state->Search->RoomSize.value_or(kUsualPlaces) : kUsualPlaces;
  _slots.resize(static_cast<std::size_t>(std::clamp(places, 0, kMostPlaces)));
  _playersCount->text = fmt::format("{} of {}", players.size(), _slots.size());
  TakePlaces(_slots, std::move(players));
  _playersRoot->show<SearchPlayerView>(_slots);
}
void SearchModalWindowView::CancelSearch() {
  Game::Get<Client::MatchmakingSystem>()->CancelSearch();
  Close();
}
}  // namespace Quarnel::Menu
