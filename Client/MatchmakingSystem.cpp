#include "Client/MatchmakingSystem.h"
#include "Common/ClientUtils.h"
#include "Match.Shared/NetworkVersion.h"

namespace Quarnel::Client {
using Common::TryUpdate;
using Match::NetworkVersion;

void MatchmakingSystem::Clear() {
  CancelRequested = false;
  QuitRequested = false;
  _acceptRequestId = "";
  State = nullptr;
}
Task<> MatchmakingSystem::RefreshAsync() {
  SetState(co_await Fresh([] { return Backend().Game().MatchmakingInfoAsync(); }));
}
void MatchmakingSystem::SetState(Shared<MatchmakingStateDto> state) {
  State = state;
  if (!state)
    return;
  if (QuitRequested() && state->State == MatchSearchState::Game)
    ForceQuit();
  else
    QuitRequested = false;
  if (CancelRequested() && state->State == MatchSearchState::Search)
    CancelSearch();
  else
    CancelRequested = false;
  if (AcceptRequested() && state->State == MatchSearchState::Completed)
    ConsumeResult(_acceptRequestId);
  else
    _acceptRequestId = "";
}

// ---- what the player asks for
Task<> MatchmakingSystem::SearchAsync(std::string tankId, std::string matchType, Decimal bid) {
  CancelRequested = false;  // that was for the search before
  _search.cancel();
  _search = Own(
      SendSearchAsync({.TankId = tankId, .Type = matchType, .Bid = bid, .NetworkVersion = NetworkVersion::Version}));
  return _search;
}
Task<> MatchmakingSystem::SendSearchAsync(SearchMatchRequestDto request) {
  const int before = Changes();
  const auto state = co_await Backend().Game().MatchmakingSearchAsync(request);
  if (Changes() != before)
    co_return Refresh();  // events have overtaken the reply
  Changed();
  SetState(state);
}
void MatchmakingSystem::CancelSearch() {
  _search.cancel();
  CancelRequested = true;
  Backend().Game().MatchmakingCancelAsync().forget();
}
void MatchmakingSystem::ForceQuit() {
  QuitRequested = true;
  Backend().Game().GameForceExitAsync().forget();
}
void MatchmakingSystem::ConsumeResult(std::string requestId) {
  _acceptRequestId = requestId;
  Backend().Game().GameMarkResultConsumedAsync(requestId).forget();
}
Reply<MatchmakingLobbyDetailsDto> MatchmakingSystem::GetLobbyDetailsAsync(Text matchType, Optional<Decimal> bid,
                                                                          Text region) {
  return Backend().Game().GetMatchmakingLobbyDetailsAsync(matchType, NetworkVersion::Version, region, bid);
}

// ---- live events
void MatchmakingSystem::OnUserEvent(const UserEvent& event) {
  if (const auto* change = Payload<UserEventDataMatchmaking>(event))
    OnEventMatchmaking(*change);
  else
    Refresh();
}
// The duration goes on, in whole seconds, so that the start of the search stays where it is.
static MatchmakingStateDto CopyOfNow(const MatchmakingStateDto& old) {
  MatchmakingStateDto copy = old;
  const auto elapsed = std::chrono::floor<std::chrono::seconds>(eng::now() - old.CreatedAt);
  copy.CreatedAt += elapsed;
  if (copy.Search && copy.Search->DurationSeconds)
    *copy.Search->DurationSeconds += static_cast<std::int32_t>(elapsed.count());
  return copy;
}
void MatchmakingSystem::OnEventMatchmaking(const UserEventDataMatchmaking& event) {
  const auto known = State();
  if (!known || (event.Game && !event.Game->Urls))
    return Refresh();
  MatchmakingStateDto state = CopyOfNow(*known);
  bool written = TryUpdate(state.State, event.State);
  bool tellsAll = event.AdditionalProperties.empty() && !event.MatchType && event.State != MatchSearchState::Search;
  if (written && state.Search && state.State != MatchSearchState::Search &&
      state.State != MatchSearchState::PrepareGame)
    state.Search->GroupPreview.reset();
  if (event.Game && event.PlayerId) {
    state.Game = GameAddress{
        .Connections = event.Game->Urls, .PlayerId = event.PlayerId, .NetworkVersion = event.Game->NetworkVersion};
    written = true;
  }
  written |= TryUpdate(state.Result, event.Result);
  written |= TryUpdate(state.RequestId, event.RequestId);
  written |= TryUpdate(state.CancelCause, event.CancelCause);
  if (event.Search && state.Search) {
    written |= TryUpdate(state.Search->GroupPreview, event.Search->GroupPreview);
    written |= TryUpdate(state.Search->RoomSize, event.Search->RoomSize);
    tellsAll &= event.Search->AdditionalProperties.empty();
  }
  const bool lacksAddress = state.State == MatchSearchState::Game && !state.Game;
  if (written)
    SetState(std::move(state));
  if (!written || !tellsAll || lacksAddress)
    Refresh();
}
}  // namespace Quarnel::Client
