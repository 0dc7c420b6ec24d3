#include "Client/MatchmakingSystem.h"
#include "Client/UntilAnswered.h"
#include "Common/ClientUtils.h"
#include "Engine/Tasks/Waits.h"
#include "Match.Shared/NetworkVersion.h"

namespace Quarnel::Client {
using Common::TryUpdate;
using Match::NetworkVersion;

void MatchmakingSystem::OnInit() {
  DataSystem::OnInit();
  // What is no longer wanted must not reach the next search or match.
  on(CancelRequested, [this](bool isWanted) { isWanted ? void() : _cancelling.cancel(); });
  on(QuitRequested, [this](bool isWanted) { isWanted ? void() : _quitting.cancel(); });
  on(AcceptRequested, [this](bool isWanted) { isWanted ? void() : _accepting.cancel(); });
}
void MatchmakingSystem::Clear() {
  for (auto* request : {&CancelRequested, &QuitRequested, &AcceptRequested, &IsOver})
    *request = false;
  State = nullptr;
}
Task<> MatchmakingSystem::RefreshAsync() {
  SetState(co_await Fresh([] { return Backend().Game().MatchmakingInfoAsync(); }));
}
// A request is a search and the match that comes of it.
static bool IsAnother(const Text& requestId, const MatchmakingStateDto& before) {
  return requestId && before.RequestId && requestId != before.RequestId;
}
void MatchmakingSystem::SetState(Shared<MatchmakingStateDto> state) {
  eng::together([&] {  // nobody sees the new state beside what was asked about the one before
    using enum MatchSearchState;
    if (state) {
      const auto now = state->State;
      const std::string id = state->RequestId.value_or("");
      CancelRequested = CancelRequested() && (now == Search || now == PrepareGame);
      QuitRequested = QuitRequested() && now == Game && !(State() && IsAnother(state->RequestId, *State()));
      AcceptRequested = AcceptRequested() && now == Completed && id == _acceptRequestId;
      IsOver = IsOver() && now == Game && id == _overRequestId;
    }
    State = state;
  });
  if (!state)
    return;
  if (CancelRequested())
    SendCancel();
  if (QuitRequested())
    ForceQuit();
  if (AcceptRequested())
    ConsumeResult(_acceptRequestId);
}

// ---- what the player asks for
static bool IsSearching(const MatchmakingStateDto& state) {
  return state.State == MatchSearchState::Search || state.State == MatchSearchState::PrepareGame;
}
Task<> MatchmakingSystem::SearchAsync(Text tankId, std::string matchType, Decimal bid) {
  _search.cancel();
  _search = Own(
      SendSearchAsync({.TankId = tankId, .Type = matchType, .Bid = bid, .NetworkVersion = NetworkVersion::Version}));
  return _search;
}
Task<> MatchmakingSystem::SendSearchAsync(SearchMatchRequestDto request) {
  if (CancelRequested()) {  // else the search before would go on, with its kind of battle and its stake
    co_await eng::until([this] { return !CancelRequested() || !State() || !IsSearching(*State()); });
    CancelRequested = false;
    if (const auto now = State(); now && now->State == MatchSearchState::Game)
      co_return;  // the cancellation has come too late
  }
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
  SendCancel();
}
void MatchmakingSystem::SendCancel() {
  _cancelling = UntilHeard([] { return Backend().Game().MatchmakingCancelAsync(); });
}
void MatchmakingSystem::ForceQuit() {
  QuitRequested = true;
  _quitting = UntilHeard([] { return Backend().Game().GameForceExitAsync(); });
}
void MatchmakingSystem::ConsumeResult(Text requestId) {
  _acceptRequestId = requestId.value_or("");
  AcceptRequested = true;
  if (!_acceptRequestId.empty())  // without one the backend can't be told
    _accepting = UntilHeard([=] { return Backend().Game().GameMarkResultConsumedAsync(requestId); });
}
void MatchmakingSystem::TellEnd() {
  const auto state = State();
  _overRequestId = state ? state->RequestId.value_or("") : "";
  IsOver = state && state->State == MatchSearchState::Game;
}
Reply<MatchmakingLobbyDetailsDto> MatchmakingSystem::GetLobbyDetailsAsync(Text matchType, Optional<Decimal> bid,
                                                                          Text region) {
  return Backend().Game().GetMatchmakingLobbyDetailsAsync(matchType, NetworkVersion::Version, region, bid);
}

// ---- live events
void MatchmakingSystem::OnUserEvent(const UserEvent& event) {
  if (const auto* change = Payload<UserEventDataMatchmaking>(event))
    OnEventMatchmaking(*change);
  else if (event.Event != UserEventType::Connected || !IsLoading())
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
  const bool isNew = IsAnother(event.RequestId, *known);
  if (isNew) {  // these belong to the old one
    state.Game.reset();
    state.Result.reset();
    state.CancelCause.reset();
  }
  if (event.State == MatchSearchState::Search && !IsSearching(*known) && state.Search) {
    state.Search->DurationSeconds = 0;  // the record still has those of the last search
    state.CreatedAt = eng::now();
  }
  bool written = TryUpdate(state.State, event.State);
  bool tellsAll =
      !isNew && event.AdditionalProperties.empty() && !event.MatchType && event.State != MatchSearchState::Search;
  if (written && state.Search && !IsSearching(state))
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
