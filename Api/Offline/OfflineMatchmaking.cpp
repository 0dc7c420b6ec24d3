/*
 * Holds one matchmaking state and replaces it as a whole at each step, telling the subscribers
 * through the broker. Search opens a request and, for one tank, starts a coroutine that moves the
 * state on by timer; Cancel and a new Search stop that coroutine before they write. All changes go
 * through Store, so that state and event stay together.
 */
#include "Api/Offline/OfflineMatchmaking.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Api {
// The state is replaced before the event goes out, so a subscriber that reads State() in answer
// finds the new one.
void OfflineMatchmaking::Store(MatchmakingStateDto state, Optional<UserEventData> told) {
  _state = std::move(state);
  _events.Publish(UserEvent{.Event = UserEventType::Matchmaking, .Data = std::move(told)});
}
void OfflineMatchmaking::Search(const SearchMatchRequestDto& request) {
  // Before the first search State is empty, which equals no value, so the request passes.
  if (_state->State == MatchSearchState::Search)
    throw std::runtime_error("already search");
  // A match past the Search stage may still be running; without this its later steps would be
  // written into the new request.
  _acceptMatch.cancel();
  Store({.RequestId = std::to_string(++_requestId),
         .State = MatchSearchState::Search,
         .Search = SearchMatchTaskDto{
             .TankId = request.TankId, .Type = request.Type, .StartedAt = DateTime::local(eng::now())}});
  if (request.TankId == "2")
    _acceptMatch = EmulateAcceptMatchAsync(5);
}
void OfflineMatchmaking::Cancel() {
  if (_state->State != MatchSearchState::Search)
    return;
  _acceptMatch.cancel();
  Store({.State = MatchSearchState::Cancelled});
}
void OfflineMatchmaking::ConsumeResult() { Store({.State = MatchSearchState::None}); }

// With a delay of 5 the state becomes PrepareGame after 5 seconds, Game after 10 and Completed
// after 15, with those numbers as DurationSeconds.
eng::Task<> OfflineMatchmaking::EmulateAcceptMatchAsync(double delay) {
  const std::vector<Text> urls{"wss://127.0.0.1:7778", "kcp://127.0.0.1:7777"};
  const Text player = "test_id";

  co_await eng::delay(delay);
  Store(NextState(MatchSearchState::PrepareGame, delay));

  co_await eng::delay(delay);
  MatchmakingStateDto game = NextState(MatchSearchState::Game, 2 * delay);
  game.Game = GameAddress{.Connections = urls, .PlayerId = player};
  Store(std::move(game),
        UserEventDataMatchmaking{
            .State = MatchSearchState::Game, .Game = GameConnectionInfo{.Urls = urls}, .PlayerId = player});

  co_await eng::delay(delay);
  MatchmakingStateDto completed = NextState(MatchSearchState::Completed, 3 * delay);
  completed.Result = MatchPlayerResult{.Exp = 100};
  Store(std::move(completed));
}
// Carries the request's id and tank over from the current state, which must therefore still have
// its Search; the other members start empty.
MatchmakingStateDto OfflineMatchmaking::NextState(MatchSearchState state, double searched) const {
  if (!_state->Search)
    throw std::runtime_error("the search has gone before its match could go on");
  return {.RequestId = _state->RequestId,
          .State = state,
          .Search = SearchMatchTaskDto{.TankId = _state->Search->TankId,
                                       .DurationSeconds = static_cast<std::int32_t>(searched)}};
}
}  // namespace Quarnel::Api
