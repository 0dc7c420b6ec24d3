// Plays the backend's part in the search for a match. With the tank "2" a match is found, played and won by itself;
// with any other the search goes on until it is cancelled.
#pragma once
#include "Api/Offline/AsyncMessageBroker.h"
#include "Api/Records/Matchmaking.h"
#include "Api/Records/UserEvent.h"
#include "Engine/Reactive/Shared.h"

namespace Quarnel::Api {
class OfflineMatchmaking {
 public:
  explicit OfflineMatchmaking(const AsyncMessageBroker<UserEvent>& events) : _events(events) {}

  const eng::Shared<MatchmakingStateDto>& State() const { return _state; }
  void Search(const SearchMatchRequestDto& request);  // fails while one is running
  void Cancel();                                      // of a search; what has been found goes on
  void ConsumeResult();

 private:
  void Store(MatchmakingStateDto state, Optional<UserEventData> told = {});
  eng::Task<> EmulateAcceptMatchAsync(double delay);
  MatchmakingStateDto NextState(MatchSearchState state, double searched) const;

  const AsyncMessageBroker<UserEvent>& _events;
  eng::Shared<MatchmakingStateDto> _state = MatchmakingStateDto();
  std::int32_t _requestId = 0;
  eng::Latest _acceptMatch;
};
}  // namespace Quarnel::Api
