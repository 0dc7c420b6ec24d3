// Tells the menu what happens in the match. `eng::the<RpcClientPubSub>().Pubsub`
#pragma once
#include <cstdint>
#include "Engine/Reactive/Reactive.h"

namespace Quarnel::Match {
enum class MatchStateChangedEvent : std::int32_t { Ready, RoomCompleted };

class RpcClientPubSub {
 public:
  eng::Stream<MatchStateChangedEvent> Pubsub;
};
}  // namespace Quarnel::Match
